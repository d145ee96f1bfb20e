#include "shared/launch/uncalled.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/text_report.h"
#include "platform/programs/starter.h"
#include "shared/launch/work_modules.h"
#include "shared/settings/settings.h"

namespace launch {

namespace {

void switchSetting(const settings::Number& setting, int on, const QString& what, const QString& title)
{
    if (on != 0 && on != 1)
        return;
    if (!settings::setOrReport(setting, on))
        return;
    const QString state = on == 1 ? u"Uključen "_s : u"Isključen "_s;
    boxes::C_PROCITAJ(state + what, state + title);
}

} // namespace

void STARTUJ_NOVI_STARI(const QString& newer, const QString& older, const QStringList& arguments)
{
    for (const QString& program : {newer, older})
        if (programs::isPresent(pathOf(program)))
            return STARTUJ_EXE(program, arguments);
    boxes::C_GRESKA("Nije instaliran program\r" + pathOf(newer), u"STOP"_s);
}

void INIT_FINDFILE_KONTROLA(const HelperPresence& presence)
{
    const QString file = u"txt\\t.txt"_s;
    files::TextReport report(0);
    for (size_t i = 0; i < helperPrograms.size(); ++i)
        report.line(u"%1 -- %2%3"_s.arg(QString::number(i + 1).leftJustified(3),
                                        QString(helperPrograms[i]).leftJustified(30, u'.'),
                                        presence.present[i] ? u" "_s : u"*"_s));
    QString reason;
    if (report.write(file, &reason))
        boxes::LISTAJ(files::native(file));
    else
        boxes::C_GRESKA(reason);
}

void STARTUJ_REFERAT(session::Session& session, const QString& program, const QStringList& arguments,
                     const QString& shownName, bool beside)
{
    const QString kind = arguments.isEmpty() ? QString() : arguments.last();
    if (!findHelper(program, shownName))
        return;
    if (REFERAT_OTVARA_OBJEKAT(session, kind, shownName) == VenueCheck::Fits)
        STARTUJ_EXE(program, arguments, shownName, beside);
}

void PRIKAZ_EXE(int on)
{
    switchSetting(settings::nameMissingHelper, on, u"prikaz naziva EXE programa"_s, u"prikaz EXE"_s);
}

void DISABLE_MENI(int on)
{
    switchSetting(settings::enableMissingHelper, on, u"prikaz menija ako nema EXE programa"_s, u"prikaz menija"_s);
}

bool FINDFILE_(const QString& program)
{
    return settings::enableMissingHelper.get() == 1 || programs::isPresent(pathOf(program));
}

} // namespace launch
