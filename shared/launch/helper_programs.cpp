#include "shared/launch/helper_programs.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/programs/starter.h"
#include "platform/text/literals.h"
#include "shared/settings/settings.h"

#include <algorithm>

namespace launch {
namespace {

bool isOn(const settings::Number& setting)
{
    return setting.get() == 1;
}

} // namespace

QString pathOf(const QString& program)
{
    return files::GDE_EXE() + '/' + program;
}

bool HelperPresence::FINDFILE(const QString& program) const
{
    const auto row =
        std::ranges::find(helperPrograms, program.trimmed(), [](const char* name) { return QString(name); });
    return alwaysEnabled || (row != helperPrograms.end() && present[size_t(row - helperPrograms.begin())]);
}

HelperPresence INIT_FINDFILE()
{
    HelperPresence presence;
    presence.alwaysEnabled = isOn(settings::enableMissingHelper);
    std::ranges::transform(helperPrograms, presence.present.begin(),
                           [](const char* program) { return programs::isPresent(pathOf(program)); });
    return presence;
}

bool findHelper(const QString& program, const QString& shownName)
{
    if (programs::isPresent(pathOf(program)))
        return true;
    if (isOn(settings::nameMissingHelper))
        boxes::C__PROCITAJ("Nema programa;" + shownName + ';' + program, u"NEMA PROGRAMA"_s,
                           boxes::icons::programMissing, u"H"_s, u"R"_s);
    else
        boxes::TON_GRESKE();
    return false;
}

void STARTUJ_EXE(const QString& program, const QStringList& arguments, const QString& shownName, bool beside)
{
    if (!findHelper(program, shownName))
        return;
    const QString path = pathOf(program);
    const programs::Outcome outcome =
        beside ? programs::start(path, arguments) : programs::startAndWait(path, arguments);
    if (!outcome)
        boxes::C_GRESKA(outcome.reason, program.trimmed());
}

} // namespace launch
