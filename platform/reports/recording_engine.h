// For the test of the bridge: a library with all entries of a report engine, which hands every call to the test.
#pragma once

#include "platform/reports/call.h"

class RecordingHost : public reports::Host {
public:
    virtual int called(const char* entry, reports::Call& call) = 0;
};
