#include "platform/users/editor.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/service.h"
#include "platform/text/literals.h"
#include "platform/windows/browse.h"
#include "platform/windows/form.h"

#include <algorithm>

namespace users {
namespace {

using boxes::Field;

constexpr int nameWidth = 20;
constexpr int passwordWidth = 30;

constexpr tables::Field numberField{"NUMBER"}, nameField{"NAME"}, rightsField{"RIGHTS"};
constexpr tables::FieldSpec listFields[] = {{numberField, tables::FieldType::Number, 2},
                                            {nameField, tables::FieldType::Text, nameWidth},
                                            {rightsField, tables::FieldType::Text, 8}};
constexpr tables::TableLayout listLayout{.file = "USERS.DBF", .fields = listFields};

const windows::Column<> listColumns[] = {
    {.header = u"Broj;No.", .value = windows::field(numberField), .characters = 5},
    {.header = u"Ime;Name", .value = windows::field(nameField), .characters = 28},
    {.header = u"Administrator", .value = windows::field(rightsField), .characters = 12},
};

class Editor {
public:
    explicit Editor(Store& store) : store_(store)
    {
        form_.focus(form_.add(windows::cells(1, 2, 62, 11), list_));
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
            10.3, "xEXIT", "Exit", "Esc", [this] { form_.close(); }, false);

        form_.add(
            windows::Frame{.at = windows::cells(12.5, 2, 82, 3.2), .caption = u"Kontrolne šifre - Control codes"_s});
        double column = 4;
        for (const int level : levels) {
            form_.add(windows::Button{.at = windows::cells(13.6, column, 14, 1.6),
                                      .caption = [this, level] { return codeCaption(level); },
                                      .action =
                                          [this, level] {
                                              askNewCode(store_, level);
                                              form_.refresh();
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
        rows_ = tables::Table::inMemory(listLayout);
        tables::RecordNumber selected = 1;
        for (const User& user : users_) {
            tables::Row row = rows_.blank();
            row.set(numberField, QString::number(user.number));
            row.set(nameField, user.name);
            row.set(rightsField, user.status == administrator ? u"da - yes" : u"");
            if (rows_.append(row) && user.number == numberToSelect)
                selected = row.record();
        }
        list_.setOrder(rows_.recordOrder());
        list_.go(selected);
        form_.refresh();
    }

    const User& selected() const { return users_.at(list_.current() - 1); }

    // Name, rights and password; an empty password leaves the old one.
    void ask(const QString& title, User user)
    {
        const bool isNew = user.number == 0;
        std::vector<Field> fields = {
            {.label = u"Ime - Name:"_s, .initial = user.name, .width = nameWidth},
            {.label = u"Šifra - Password:"_s, .width = passwordWidth, .kind = Field::Kind::Secret},
            {.label = u"Ponovi šifru - Repeat:"_s, .width = passwordWidth, .kind = Field::Kind::Secret},
            {.label = u"Administrator: postavlja korisnike i šifre - sets users and codes"_s,
             .initial = user.status == administrator ? u"1"_s : QString(),
             .kind = Field::Kind::Tick}};
        const auto typed = boxes::service().ask(
            {.title = title,
             .lines = isNew ? QStringList()
                            : QStringList{u"Prazna šifra ostavlja staru. - Left empty, the old one stays."_s},
             .fields = fields,
             .refuse =
                 [&](const QStringList& values) {
                     user.name = values[0].trimmed();
                     user.status = values[3].isEmpty() ? 1 : administrator;
                     if (values[1] != values[2])
                         return u"Dva upisa šifre nisu jednaka. - The two entries differ."_s;
                     return isNew && values[1].isEmpty() ? u"Upiši šifru. - Enter the password."_s
                                                         : store_.unsuitable(user);
                 },
             .store =
                 [&](const QStringList& values) {
                     const QString password = values[1];
                     const int number =
                         store_.setUser(user, password.isEmpty() ? std::nullopt : std::optional(password));
                     if (number == 0)
                         return unwritten();
                     user.number = number;
                     return QString();
                 }});
        if (typed)
            read(user.number);
    }

    void add()
    {
        int highest = 0;
        for (const int level : levels)
            if (store_.hasCode(level))
                highest = level;
        if (!mayReplaceCode(store_, highest,
                            u"Prvi korisnik može da zameni svaku šifru. - The first user can replace every code."_s))
            return;
        if (hasNumberForNew())
            ask(u"Novi korisnik - New user"_s, {0, {}, users_.empty() ? administrator : 1});
    }

    bool hasNumberForNew() const
    {
        const int number = store_.nextNumber();
        if (number == 0)
            boxes::C_GRESKA(
                u"Može biti najviše %1 korisnika.;There can be at most %1 users."_s.arg(lastNumber - firstNumber + 1));
        const QString question =
            u"Svi brojevi do %1 su već dati. Čitanja onoga ko je imao broj %2 pripašće novom korisniku. Dodati ga?"
            "\rAll numbers up to %1 have been given. The readings of who had number %2 will be the"
            " new user's. Add him?"_s;
        return number != 0
               && (!store_.wasGiven(number)
                   || boxes::F_ND(question.arg(lastNumber).arg(number), {}, u"X"_s, u"New user"_s));
    }

    void change() { ask(u"Korisnik %1 - User"_s.arg(selected().number), selected()); }

    void remove()
    {
        const User user = selected();
        const QString last =
            u"To je poslednji korisnik: program će biti otvoren svima.\rThis is the last user: the program will be open to all."_s;
        if (!boxes::F_ND(u"Obrisati korisnika? - Delete the user?"_s,
                         user.name + (users_.size() == 1 ? u"\r\r"_s + last : QString()), u"X"_s, u"DELETE"_s))
            return;
        if (users_.size() > 1 && !anotherAdministrator(user))
            return boxes::C_GRESKA(
                u"Bar jedan korisnik mora da bude administrator.;One user must be an administrator."_s);
        if (!store_.removeUser(user.number))
            return boxes::C_GRESKA(unwritten());
        read();
    }

    bool anotherAdministrator(const User& than) const
    {
        return std::ranges::any_of(
            users_, [&](const User& user) { return user.number != than.number && user.status == administrator; });
    }

    QString unwritten() const { return u"Fajl ne može da se upiše - The file cannot be written:\n"_s + store_.path(); }

    Store& store_;
    std::vector<User> users_;
    tables::Table rows_ = tables::Table::inMemory(listLayout);
    windows::BrowseView list_{rows_, rows_.recordOrder(), windows::columns(listColumns)};
    windows::Form form_{{.title = u"Korisnici i šifre - Users and codes"_s, .cellsWide = 86, .cellsHigh = 16.5}};
};

} // namespace

bool editAsAdministrator(Store& store)
{
    const std::optional<User> user = identify(store);
    if (!user)
        return false;
    if (user->number != 0 && user->status != administrator) {
        boxes::C_GRESKA(u"Korisnike i šifre postavlja administrator.;Only an administrator sets users and codes."_s,
                        u"STOP"_s);
        return false;
    }
    editUsers(store);
    return true;
}

void editUsers(Store& store)
{
    Editor(store).run();
}

} // namespace users
