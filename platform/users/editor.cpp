#include "platform/users/editor.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/service.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"

#include <QHeaderView>
#include <QTableWidget>

#include <algorithm>

namespace users {
namespace {

using boxes::Field;

constexpr int nameWidth = 20;
constexpr int passwordWidth = 30;

int freeNumber(const std::vector<User>& users)
{
    for (int number = firstNumber; number <= lastNumber; ++number) {
        if (std::ranges::find(users, number, &User::number) == users.end())
            return number;
    }
    return 1;
}

class Editor {
public:
    explicit Editor(Store& store) : store_(store)
    {
        list_ = new QTableWidget(0, 3);
        list_->setHorizontalHeaderLabels({u"Broj - No."_s, u"Ime - Name"_s, u"Administrator"_s});
        list_->setSelectionBehavior(QAbstractItemView::SelectRows);
        list_->setSelectionMode(QAbstractItemView::SingleSelection);
        list_->setEditTriggers(QAbstractItemView::NoEditTriggers);
        list_->setTabKeyNavigation(false);
        list_->setShowGrid(false);
        list_->verticalHeader()->hide();
        list_->horizontalHeader()->setSectionResizeMode(1, QHeaderView::Stretch);
        list_->horizontalHeader()->setHighlightSections(false);

        const windows::Item list = form_.add(windows::cells(1, 2, 62, 11), list_);
        form_.focus(list);
        const auto button = [&](double row, const char* picture, const char* caption, windows::Keys keys,
                                windows::Action action, bool needsUser) {
            form_.add(windows::Button{.at = windows::cells(row, 66, 18, 1.7),
                                      .caption = QString::fromLatin1(caption),
                                      .picture = QString::fromLatin1(picture),
                                      .keys = keys,
                                      .enabled = [this, needsUser] { return !needsUser || !users_.empty(); },
                                      .action = std::move(action)});
        };
        button(
            1, "xNEW", "New", "Insert", [this] { add(); }, false);
        button(
            3, "xEDIT", "Edit", "Enter", [this] { change(); }, true);
        button(
            5, "xDELETE", "Delete", "Delete", [this] { remove(); }, true);
        button(
            10.3, "b_end", "Exit", "Esc", [this] { form_.close(); }, false);

        form_.add(
            windows::Frame{.at = windows::cells(12.5, 2, 82, 3.2), .caption = u"Kontrolne šifre - Control codes"_s});
        double column = 4;
        for (const int level : levels) {
            form_.add(windows::Button{.at = windows::cells(13.6, column, 14, 1.6),
                                      .caption = [this, level] { return codeCaption(level); },
                                      .action =
                                          [this, level, list] {
                                              askNewCode(store_, level);
                                              form_.refresh();
                                              form_.focus(list);
                                          },
                                      .tooltip = u"Postavi šifru - Set the code"_s});
            column += 16;
        }
        read();
    }

    void run() { form_.run(); }

private:
    QString codeCaption(int level) const
    {
        return u"Nivo %1: %2"_s.arg(level).arg(store_.hasCode(level) ? u"ima"_s : u"nema"_s);
    }

    void read(int numberToSelect = 0)
    {
        users_ = store_.users();
        list_->setRowCount(int(users_.size()));
        int selected = 0;
        for (int row = 0; row < list_->rowCount(); ++row) {
            const User& user = users_[size_t(row)];
            list_->setItem(row, 0, new QTableWidgetItem(QString::number(user.number)));
            list_->setItem(row, 1, new QTableWidgetItem(user.name));
            list_->setItem(row, 2, new QTableWidgetItem(user.status == administrator ? u"da - yes"_s : QString()));
            if (user.number == numberToSelect)
                selected = row;
        }
        list_->selectRow(selected);
        form_.refresh();
    }

    const User& selected() const { return users_[size_t(std::max(list_->currentRow(), 0))]; }

    // Name, rights and password; an empty password leaves the old one.
    void ask(const QString& title, User user, bool isNew)
    {
        std::vector<Field> fields = {
            {.label = u"Ime - Name:"_s, .initial = user.name, .width = nameWidth},
            {.label = u"Šifra - Password:"_s, .width = passwordWidth, .kind = Field::Kind::Secret},
            {.label = u"Ponovi šifru - Repeat:"_s, .width = passwordWidth, .kind = Field::Kind::Secret},
            {.label = u"Administrator: postavlja korisnike i šifre - sets users and codes"_s,
             .initial = user.status == administrator ? u"1"_s : QString(),
             .kind = Field::Kind::Tick}};
        const auto typed =
            boxes::service().ask({.title = title,
                                  .lines = isNew ? QStringList() : QStringList{u"Prazna šifra ostavlja staru."_s},
                                  .fields = fields,
                                  .refuse = [&](const QStringList& values) {
                                      user.name = values[0].trimmed();
                                      user.status = values[3].isEmpty() ? 1 : administrator;
                                      if (values[1] != values[2])
                                          return u"Dva upisa šifre nisu jednaka."_s;
                                      return isNew && values[1].isEmpty() ? u"Upiši šifru."_s : store_.unsuitable(user);
                                  }});
        if (!typed)
            return;
        const QString password = typed->at(1);
        if (!store_.setUser(user, password.isEmpty() ? std::nullopt : std::optional(password)))
            return reportUnwritten();
        read(user.number);
    }

    void add()
    {
        ask(u"Novi korisnik - New user"_s, {freeNumber(users_), {}, users_.empty() ? administrator : 1}, true);
    }

    void change() { ask(u"Korisnik %1 - User"_s.arg(selected().number), selected(), false); }

    void remove()
    {
        const User user = selected();
        const QString last = u"To je poslednji korisnik: program će biti otvoren svima."_s;
        if (!boxes::F_ND(u"Obrisati korisnika? - Delete the user?"_s,
                         user.name + (users_.size() == 1 ? u"\r\r"_s + last : QString()), u"X"_s, u"DELETE"_s))
            return;
        if (users_.size() > 1 && !anotherAdministrator(user))
            return boxes::C_GRESKA(u"Bar jedan korisnik mora da bude administrator."_s);
        if (!store_.removeUser(user.number))
            return reportUnwritten();
        read();
    }

    bool anotherAdministrator(const User& than) const
    {
        return std::ranges::any_of(
            users_, [&](const User& user) { return user.number != than.number && user.status == administrator; });
    }

    void reportUnwritten() const { boxes::C_GRESKA(u"Fajl ne može da se upiše:;"_s + store_.path()); }

    Store& store_;
    std::vector<User> users_;
    windows::Form form_{{.title = u"Korisnici i šifre - Users and codes"_s, .cellsWide = 86, .cellsHigh = 16.5}};
    QTableWidget* list_;
};

} // namespace

void editUsers(Store& store)
{
    Editor(store).run();
}

} // namespace users
