// While it lives, "C:\" of the suite's paths is the given folder. Every test program begins with an empty one, so that
// no test reads or changes the user's own.
#pragma once

#include <QString>

class DriveC {
public:
    explicit DriveC(const QString& folder) : folder_(folder.toUtf8()) { use(); }
    ~DriveC() { qputenv(variable, before_); }
    DriveC(const DriveC&) = delete;
    DriveC& operator=(const DriveC&) = delete;

    void use() const { qputenv(variable, folder_); } // for a test that plays several computers

    static constexpr const char* variable = "SOLVAR_C";

private:
    QByteArray before_ = qgetenv(variable);
    QByteArray folder_;
};
