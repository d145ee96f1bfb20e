#include "platform/reports/recording_engine.h"

#include "platform/reports/entries.h"

#define RECORDED(NAME)                                                                                                 \
    extern "C" Q_DECL_EXPORT int NAME(reports::Call& call)                                                             \
    {                                                                                                                  \
        return static_cast<RecordingHost&>(call.host).called(#NAME, call);                                             \
    }
WORKING_REPORT_ENTRIES(RECORDED)
UNSUPPORTED_REPORT_ENTRIES(RECORDED)
