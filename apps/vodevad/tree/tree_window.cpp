#include "apps/vodevad/tree/tree_window.h"

#include "apps/vodevad/account_window/account_screen.h"
#include "apps/vodevad/period_reports/place_reports.h"
#include "apps/vodevad/tree/account_scope.h"
#include "apps/vodevad/tree/nodes.h"
#include "platform/files/paths.h"
#include "platform/text/blanks.h"
#include "platform/windows/form.h"
#include "platform/windows/tree.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/settings/period_dialogs.h"
#include "shared/settings/settings.h"

namespace tree {

using namespace database;
using tables::Access;
using tables::Table;
using windows::cells;

namespace {

const QString title = u"UNITS IN COMPANY"_s;

// Nothing = a box has said why it cannot be opened.
std::optional<account_window::MachineAccount> accountOf(const QString& folder, const Node& node)
{
    const Table machines(folder, APS, Access::Reading);
    if (!machines) {
        reportRefusalBriefly(machines.result().named(u"REGISTAR"));
        return {};
    }
    const tables::Row machine = machines.row(machines.orderBy(byCode).seek({node.code}));
    if (!machine.exists()) {
        boxes::C_GRESKA(u"Unit with code %1 no Account\rAparat sa šifrom %1 nema Račun"_s.arg(node.code), u"stop"_s);
        return {};
    }
    auto account = account_window::MachineAccount::of(machine);
    if (const Table counters(folder, APC, Access::Reading); counters)
        account.odnos = account_window::counterRatio(counters, machine);
    if (settings::accountScope.get() != 0)
        account.filter = machine.wholeText(JMBR_);
    return account;
}

void MENI(const session::Session& session, const settings::Period& period, const Node& node)
{
    const QString& folder = session.data.folder;
    switch (node.level) {
    case Level::Company: return period_reports::REPORT_UNIT_IN_COMPANY(folder, period, node.place);
    case Level::City: return period_reports::REPORT_UNIT_IN_CITY(folder, period, node.place);
    case Level::Venue: return period_reports::REPORT_UNIT_IN_OBJECT(folder, period, node.place);
    case Level::Machine: break;
    }
    if (const auto account = accountOf(folder, node))
        account_window::APT_RACUN(session, *account);
}

void VIDI_HELP(const Node* marked)
{
    const auto line = [](const QString& first, const QString& second) -> QString {
        return first.trimmed() + u' ' + second.trimmed() + u"\r\n"_s;
    };
    QString text;
    if (marked) {
        const protocol::Place& place = marked->place;
        text = marked->caption + u"\r\n-----\r\n"_s + line(place.JMBR, place.FIRMA) + line(place.MESTO, place.OBJEKAT)
               + line(marked->code, marked->name);
    }
    text += u"-----\r\n"
            "Brzi izbor Firme, grada i objekta sa listom svih aparata u tom objektu,\r\n"
            "u tom gradu i u toj firmi u formi Dokumenta. Otvaranje Računa aparata\r\n"
            "radi upisa podataka o stanju brojača aparata i radi pregleda računa aparata\r\n"
            "-----\r\n"
            "Quick selection firm, city and object with a list of all Units in object,\r\n"
            "in that city and in that company in the form of document. Open Account of Unit\r\n"
            "purpose of entering data on the status counters and unit account for review\r\n"
            "-----\r\n"_s;
    boxes::C__PROCITAJ(text, u"UNITS IN OBJECTS COMPANY"_s, {}, u"H"_s);
}

class TreeWindow {
public:
    explicit TreeWindow(const session::Session& session) : session_(session) {}
    bool readNodes(); // false = a box has said why not
    void run();

private:
    void showPeriod(const settings::Period& period);
    void addNodes();
    void addToolbar();
    const Node* marked() const;
    void openMarked();
    void showList() const;
    windows::Action thenRefresh(windows::Action action);

    const session::Session& session_;
    settings::Period period_ = settings::REPORT_PERIOD(); // until another one is chosen here
    std::vector<Node> nodes_;
    const QString listFile_ = files::GDE_EXE() + u"\\txt\\vodevad.txt"_s;
    windows::TreeView tree_;
    windows::Form form_{{.title = title, .cellsWide = 104, .cellsHigh = 29.6, .opensAt = 1.25}};
    windows::Item treeItem_ = 0;
};

bool TreeWindow::readNodes()
{
    const boxes::EC_P wait;
    const Table machines(session_.data.folder, APS, Access::Reading);
    if (!okOrReport(machines.result(), u"APS :: Unit register"_s))
        return false;
    const Table history(session_.data.folder, APSI, Access::Reading); // one that is held has no rows
    nodes_ = nodesOf(machines, history, period_.kind == settings::Period::Kind::Full ? QDate() : period_.from);
    return true;
}

// Which places stand in the tree depends on the period.
void TreeWindow::showPeriod(const settings::Period& period)
{
    period_ = period;
    const std::vector<Node> before = nodes_;
    const auto mark = tree_.current();
    if (!readNodes() || nodes_ == before)
        return;
    tree_.clear();
    addNodes();
    if (mark != 0)
        tree_.go(int(std::ranges::find(nodes_, before[size_t(mark - 1)]) - nodes_.begin()) + 1);
}

void TreeWindow::run()
{
    (void)textList(nodes_, period_.text).write(listFile_); // for other programs; Shift+F5 needs no file
    addNodes();
    form_.add(windows::Frame{
        .at = cells(0.4, 1, 102, 3), .caption = u"Accounts for Unit (Računi aparata)"_s, .font = u"10.Helv Bold"_s});
    form_.add(windows::Label{.at = cells(1.4, 3, 98, 1.8),
                             .text = title,
                             .font = u"14.Verdana Bold"_s,
                             .colour = windows::Colours{windows::darkRed, windows::windowGround}});
    form_.add(windows::Frame{.at = cells(3.8, 1, 102, 22.8),
                             .caption = [this] { return QString(u"PERIOD:  "_s + period_.text); },
                             .font = u"13.Verdana Bold"_s});
    treeItem_ = form_.add(cells(5.4, 2, 100, 20.8), tree_);
    tree_.onSelect = [open = thenRefresh([this] { openMarked(); })](windows::TreeView::Node) { open(); };
    addToolbar();
    form_.add(windows::Button{.keys = "Shift+F5", .action = [this] { showList(); }});
    form_.focus(treeItem_);
    form_.run();
}

void TreeWindow::addNodes()
{
    const QString pictures[] = {u"icofirma"_s, u"icomesto"_s, u"icoobject"_s, u"icounit"_s}; // by Level
    windows::TreeView::Node parents[std::size(pictures) + 1] = {};
    for (int index = 0; const Node& node : nodes_) {
        const int level = int(node.level);
        const QString picture = u"BMP\\"_s + pictures[level];
        // Trailing blanks would only make the tree scroll sideways.
        const QString caption = text::withoutTrailingBlanks(node.caption);
        parents[level + 1] = tree_.add(parents[level], caption, picture + u"1.gif"_s, picture + u"2.gif"_s, index++);
    }
}

void TreeWindow::addToolbar()
{
    using windows::Button;
    const auto periodButton = [this](const QString& caption, const char* key,
                                     std::optional<settings::Period> (*choose)(), const QString& tooltip) {
        return Button{.caption = caption,
                      .keys = key,
                      .action = thenRefresh([this, choose] {
                          (void)choose();
                          showPeriod(settings::REPORT_PERIOD()); // a month is stored however its box was left
                      }),
                      .tooltip = tooltip,
                      .colour = windows::Colours{windows::darkRed, windows::windowGround}};
    };
    constexpr double Width = 17;
    form_.add(windows::Toolbar{
        .at = cells(27, 1, 6 * Width, 2),
        .buttonWidth = Width,
        .font = u"8.Verdana Bold"_s,
        .buttons = {
            {.caption = u"REPORT"_s,
             .keys = "Tab",
             .action = thenRefresh([this] { openMarked(); }),
             .tooltip = u" Select item and press key [Tab] for view Units in Company, City, Object ;"
                        "  Selektuj stavku i pritisni [Tab] za pregled aparata u firmi, mestu, objektu "_s,
             .colour = windows::Colours{windows::pink, windows::windowGround}},
            periodButton(u"for Bill"_s, "F4", settings::SET_BILL,
                         u" [F4]  Report for billing period ;       Izveštaj za obračunski period "_s),
            periodButton(u"for Period"_s, "F5", settings::SET_PERIOD,
                         u" [F5]  Report for period ;       Izveštaj za period iz računa "_s),
            periodButton(u"for Full"_s, "F6", settings::SET_ALL,
                         u" [F6]  Report for a full account period ;       Izveštaj za pun period iz računa "_s),
            {.caption = u"Account"_s,
             .action = thenRefresh(RACUN_FULL_FIRM),
             .tooltip = u" Show Full Account unit or Show Account unit for Company  ;"
                        "  Prikaži pun Račun aparata ili Prikaži samo Račun za firmu "_s},
            {.at = {.width = Width / 2},
             .caption = u"Help"_s,
             .keys = "F1",
             .action = thenRefresh([this] { VIDI_HELP(marked()); }),
             .tooltip = u" [F1]  Help "_s,
             .font = u"8.Verdana"_s},
            {.at = {.width = Width / 2},
             .caption = u"Exit"_s,
             .keys = "Esc",
             .action = [this] { form_.close(); },
             .tooltip = u" [Esc]  Exit "_s,
             .font = u"8.Verdana"_s},
        }});
}

const Node* TreeWindow::marked() const
{
    return tree_.current() ? &nodes_[tree_.data(tree_.current()).toUInt()] : nullptr;
}

void TreeWindow::openMarked()
{
    tree_.go(tree_.current()); // it may have been scrolled away
    if (const Node* node = marked())
        MENI(session_, period_, *node);
}

void TreeWindow::showList() const
{
    boxes::LISTAJ(textList(nodes_, period_.text), u"UNITS IN OBJECTS COMPANY "_s + period_.text);
}

windows::Action TreeWindow::thenRefresh(windows::Action action)
{
    return [this, action = std::move(action)] {
        action();
        form_.focus(treeItem_);
        form_.refresh();
    };
}

} // namespace

void TREEMENU(const session::Session& session)
{
    if (TreeWindow window(session); window.readNodes())
        window.run();
}

} // namespace tree
