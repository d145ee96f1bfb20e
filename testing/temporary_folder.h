// A folder for one test, removed with everything in it at the test's end.
#pragma once

#include <QByteArray>
#include <QString>
#include <QTemporaryDir>

class TemporaryFolder {
public:
    TemporaryFolder();

    QString path() const { return folder_.path(); }
    QString operator/(const QString& name) const { return folder_.filePath(name); }

    void write(const QString& name, const QByteArray& content) const; // folders in the name are made
    QByteArray read(const QString& name) const;                       // missing = empty
    bool has(const QString& name) const;

private:
    QTemporaryDir folder_;
};

// For EXPECT_PRED2: Windows tells neither letter case nor separators apart.
bool isSamePath(const QString& one, const QString& other);
