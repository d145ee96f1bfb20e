#include "apps/vodevad/main_window/main_window.h"

#include "apps/vodevad/main_window/menu_table.h"
#include "apps/vodevad/main_window/places.h"
#include "apps/vodevad/main_window/status_bar.h"
#include "apps/vodevad/main_window/texts.h"
#include "apps/vodevad/main_window/toolbar.h"
#include "libs/solvarlogo/logos.h"
#include "platform/boxes/boxes.h"
#include "platform/files/remove_file.h"
#include "platform/look/pictures.h"
#include "platform/text/literals.h"
#include "platform/windows/menu.h"
#include "shared/help/help.h"
#include "shared/session/window_place.h"
#include "shared/settings/settings.h"

#include <QGuiApplication>
#include <QMenuBar>
#include <QPainter>
#include <QScreen>

namespace main_window {
namespace {

// What a window needs beside its drawing area
constexpr int frameWidth = 8, frameHeight = 36, menuHeight = 26;

// The picture that fills the window: whole, or repeated like a wallpaper.
class TitlePicture : public QWidget {
public:
    TitlePicture(windows::Picture picture, bool repeated) : picture_(std::move(picture)), repeated_(repeated)
    {
        setAttribute(Qt::WA_TransparentForMouseEvents);
    }

protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        if (repeated_)
            painter.drawTiledPixmap(rect(), picture_.pixmap({}, devicePixelRatioF()));
        else
            picture_.paint(painter, rect());
    }

private:
    windows::Picture picture_;
    bool repeated_;
};

struct Title {
    windows::Picture picture;
    bool inOwnSize = true;
};

Title DISPLAYLOGO(int logo)
{
    const solvarlogo::Logos logos = solvarlogo::SOLVARLOGO(
        [](const QString& text, const QString& title) { boxes::confirmation(text, title, true); });
    switch (logo) {
    case 0:
    case 1: return {logos.GLAVNI800};
    case 3: return {logos.GLAVNI1024, false};
    case 4:
        if (const windows::Picture own = windows::picture(u"LOGO_user.GIF"_s); !own.isNull())
            return {own};
        return {logos.GLAVNI800};
    default: return {logos.GLAVNINULL, false};
    }
}

void addTitlePicture(windows::Form& form, const Places& places)
{
    const Title title = DISPLAYLOGO(int(settings::logo.get()));
    if (title.picture.isNull())
        return;
    const QRectF place =
        title.inOwnSize ? places.title(title.picture.size()) : QRectF(0, 0, places.bar.width(), places.bar.top());
    form.add(windows::pixels(place.x(), place.y(), place.width(), place.height()),
             new TitlePicture(title.picture, !title.inOwnSize));
}

void addCyrillicButton(windows::Form& form, const Places& places)
{
    const QRectF& place = places.cyrillic;
    form.add(windows::Button{.at = windows::pixels(place.x(), place.y(), place.width(), place.height()),
                             .caption = u" Укључивање верзије на ћирилици "_s,
                             .action =
                                 [] {
                                     boxes::C__PROCITAJ(u"Isporučuje se po posebnoj narudžbini;"
                                                        "Delivered by special order"_s,
                                                        u"Cyrillic version"_s, {}, u"G1"_s);
                                 },
                             .font = CIR_TAHOMA_10});
}

windows::MenuEntry entryOf(Desk& desk, const MenuRow& row)
{
    if (!*row.caption)
        return {};
    windows::MenuEntry entry{.caption = QString(row.caption),
                             .action = row.action ? actionOf(desk, row.action) : windows::Action(),
                             .picture = QString(row.picture),
                             .hint = QString(row.hint)};
    if (row.enabled)
        entry.enabled = [&desk, &row] { return row.enabled(desk); };
    if (row.checked)
        entry.checked = [&desk, &row] { return row.checked(desk); };
    return entry;
}

std::vector<windows::MenuEntry> menuOf(Desk& desk)
{
    std::vector<windows::MenuEntry> bar;
    std::string_view last;
    for (const MenuRow& row : menuRows()) {
        if (row.bar == exitEntry) {
            bar.push_back(entryOf(desk, row));
            continue;
        }
        if (row.bar != last) {
            const bool server = row.bar == modeEntry && desk.session.mode == session::Mode::Server;
            bar.push_back({.caption = server ? u"ADS"_s : QString::fromUtf8(row.bar)});
        }
        last = row.bar;
        bar.back().entries.push_back(entryOf(desk, row));
    }
    return bar;
}

} // namespace

Ended C_GLAVNI_MENU(session::Session& session)
{
    const session::WindowPlace window = session::APP_WIN_POZICIJA_VELICINA();
    const bool full = QSize(window.width, window.height) == QGuiApplication::primaryScreen()->availableSize();
    const int width = window.width - frameWidth;
    const int height = window.height - frameHeight - menuHeight;
    const Places places = placesFor(width, height + 48);

    Desk* opened = nullptr;
    windows::Form form({.title = (session.mode == session::Mode::Server ? "ADS" : "LOC") + u"| S O L V A R ™ | "_s
                                 + help::programVersion(),
                        .width = width,
                        .height = height,
                        .colour = {windows::readableText, windows::rgb(140, 34, 24)},
                        .maximized = full,
                        .menu = [&opened](QPoint at) { STARTUJ_POPUPMENI(*opened, at); }});
    Desk desk{.session = session, .form = form};
    opened = &desk;
    form.beforeRefresh([&desk] { desk.read(); });

    addTitlePicture(form, places);
    windows::fillMenuBar(*form.menuBar(), menuOf(desk));
    addCyrillicButton(form, places);
    C_TOOLBAR_REGISTRI(desk, places);
    C_STATUSBAR(desk, places);
    form.add(windows::Button{.keys = "Esc", .action = [] {}}); // closes every other window, never the program
    form.run();

    files::removeFile(u"C:\\___"_s);
    return desk.ended;
}

} // namespace main_window
