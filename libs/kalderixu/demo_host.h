// What a program hands to the demonstrations of the library.
#pragma once

#include "libs/kalderixu/uncalled.h"
#include "platform/libraries/program_host.h"

namespace kalderixu {

class ProgramDemoHost : public libraries::ProgramHost<DemoHost> {
public:
    void showWindow(const QString& title, const QList<DemoLine>& lines) override;
    void showListing(const QStringList& lines) override;
    void openDocument(const QString& path) override;
    QString readIni(const QString& file, const QString& section, const QString& key) override;
    void writeIni(const QString& file, const QString& section, const QString& key, const QString& value) override;
};

} // namespace kalderixu
