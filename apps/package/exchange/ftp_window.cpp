#include "apps/package/exchange/ftp_window.h"

#include "apps/package/exchange/ftp_programs.h"
#include "apps/package/exchange/ftp_settings.h"
#include "apps/package/exchange/messages.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"
#include "platform/windows/commands.h"
#include "shared/settings/settings.h"

namespace package {

using namespace windows;

namespace {

struct SettingsWork {
    bool store()
    {
        const bool isStored = storeFtpSettings(server);
        if (!isStored)
            boxes::notWritten(settings::SOLVAR_INI.toString());
        return isStored;
    }

    void FTP_TEST()
    {
        if (store() && RODUZUVE_PACKAGE_SHOW_DELETE(edition, dataFolder).outcome == Transfer::Done)
            showSuccess(u"OK WEB CONNECTION;- Internet is OK;- Network is OK;- Host address OK;- Login is OK;"
                        u"- Password is OK"_s,
                        u"CONNECTION OK");
    }

    Edition edition;
    QString dataFolder;
    FtpSettings server = ftpSettings();
};

const struct {
    QStringView label;
    QString FtpSettings::*value;
    int width;
    QStringView tooltip;
} fields[] = {
    {u"FTP server :: Host", &FtpSettings::FTP_HOST, FtpSettings::hostWidth,
     u" www.example.com ; ftp.example.com:2121 "},
    {u"FTP server :: Login", &FtpSettings::FTP_LOGIN, FtpSettings::width, u" office ; sent in small letters "},
    {u"FTP server :: Password", &FtpSettings::FTP_PASSWORD, FtpSettings::width, u" sent in small letters "},
    {u"FTP server :: Name", &FtpSettings::FTP_NAZIV, FtpSettings::width, u" Server of the office "},
};

const Command<SettingsWork> buttons[] = {
    {.caption = u"Test connect to FTP server",
     .tooltip = u" Test Connect to FTP server - New connection ",
     .share = 7,
     .run = &SettingsWork::FTP_TEST,
     .font = "13.Verdana Bold"},
    {.picture = "b_end", .tooltip = u" [Esc] ; Exit ", .keys = "Esc", .closes = true},
};

void FTP___SERVER(SettingsWork work)
{
    Form form({.title = u"Connect to FTP server"_s, .cellsWide = 64, .cellsHigh = 9.4, .resizable = false});
    double row = 0.8;
    for (const auto& field : fields) {
        form.add(Label{.at = cells(row, 2), .text = field.label.toString()});
        form.add(Entry{.at = cells(row, 24, 38, 1),
                       .value = Value::of(work.server.*field.value, field.width),
                       .font = u"8.Helv Bold"_s,
                       .colour = Colours{pink, white},
                       .tooltip = field.tooltip.toString(),
                       .secret = field.value == &FtpSettings::FTP_PASSWORD});
        row += 1.3;
    }
    Commands(form, work).addToolbar({.at = cells(6.8, 2, 60, 2)}, buttons);
    boxes::tone(100);
    form.run();
    std::ignore = work.store(); // a box has told why not
}

} // namespace

users::User KORISNIK_KORISNIKIME_KORISNIKSTATUS()
{
    if (const users::User& user = users::currentUser(); user.number != 0)
        return user;
    const QString file = u"USER.TMP"_s;
    if (!files::exists(file))
        std::ignore = files::writeWhole(file, "0|*|1"); // nobody, as without the file
    const QStringList parts = text::decode(files::readWhole(file).value_or("")).trimmed().split(u'|');
    if (parts.size() == 1)
        return {parts[0].left(1).toInt(), {}, parts[0].left(1).toInt()};
    return {parts[0].toInt(), parts[1], parts.value(2).left(1).toInt()};
}

void FTP_SERVER(const Edition& edition, const QString& dataFolder)
{
    const users::User user = KORISNIK_KORISNIKIME_KORISNIKSTATUS();
    const std::vector<users::User> all = users::Store().users();
    const bool hasFirstLeft = !all.empty() && all.front().number > users::firstNumber; // nobody gets his number
    if ((user.number == users::firstNumber || hasFirstLeft) && user.status == users::administrator)
        FTP___SERVER({edition, dataFolder});
    else
        boxes::C_GRESKA(u"Is not user 3 status 4"_s, u"Stop"_s);
}

} // namespace package
