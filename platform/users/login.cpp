#include "platform/boxes/boxes.h"
#include "platform/boxes/service.h"
#include "platform/files/paths.h"
#include "platform/files/refusal.h"
#include "platform/files/system.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"

#include <QFileInfo>

#include <algorithm>

namespace users {
namespace {

using boxes::Field;

constexpr int attempts = 3;
constexpr int secretWidth = 30;

User current;

Field secret(const QString& label)
{
    return {.label = label, .width = secretWidth, .kind = Field::Kind::Secret};
}

QString notTwiceTheSame(const QString& first, const QString& second)
{
    if (first.isEmpty())
        return u"Upiši šifru. - Enter the password."_s;
    return first == second ? QString() : u"Dva upisa šifre nisu jednaka. - The two entries differ."_s;
}

bool couldNotWrite(const Store& store)
{
    boxes::C_GRESKA(u"Fajl ne može da se upiše - The file cannot be written:;"_s + store.path()
                    + files::whatKeepsFromWriting(store.path()));
    return false;
}

void reportUnusable(const Store& store, Store::State state)
{
    if (state == Store::State::Unreadable) {
        if (const QString otherProgram = files::refusal(store.path(), {}); !otherProgram.isEmpty())
            return boxes::C_GRESKA(u"Fajl sa korisnicima ne može da se čita.;The file of users cannot be read."_s
                                   + otherProgram);
        const QString owner = QFileInfo(store.path()).owner();
        return boxes::C_GRESKA(
            u"Fajl sa korisnicima ne sme da čita: %1;The file of users may not be read by: %1; ;%2%3; ;"
            "Pravo čitanja daje administrator računara. Ko je dodat u grupu, ponovo se prijavljuje na računar.;"
            "The administrator of the computer gives the right to read it. Who was added to a group logs out and in again."_s
                .arg(files::system::userName(), store.path(),
                     owner.isEmpty() ? owner : u";Vlasnik - Owner: "_s + owner));
    }
    boxes::C_GRESKA(u"Fajl sa korisnicima je oštećen;The file of users is damaged:;"_s + store.path()
                    + u";;Vrati ga iz rezervne kopije. - Restore it from a backup."_s);
}

// A used folder without the file: whoever sits there first becomes its administrator.
std::optional<User> askFirstUser(Store& store)
{
    User user{.number = 0, .name = {}, .status = administrator};
    const auto typed = boxes::service().ask(
        {.title = u"Prvi korisnik - First user"_s,
         .lines = {u"Nema fajla sa korisnicima: "_s + store.path(), u"Upiši prvog korisnika, koji postavlja ostale."_s,
                   u"Enter the first user, who sets up the others."_s},
         .fields = {{.label = u"Ime - Name:"_s}, secret(u"Šifra - Password:"_s), secret(u"Ponovi šifru - Repeat:"_s)},
         .refuse = [&](const QStringList& values) {
             user.name = values[0].trimmed();
             const QString fault = store.unsuitable(user);
             return fault.isEmpty() ? notTwiceTheSame(values[1], values[2]) : fault;
         }});
    if (!typed)
        return {};
    user.number = store.setUser(user, typed->at(1));
    if (user.number == 0) {
        couldNotWrite(store);
        return {};
    }
    return user;
}

std::optional<User> askUser(const Store& store)
{
    std::optional<User> user;
    int wrong = 0;
    const auto typed =
        boxes::service().ask({.title = u"Prijava - Login"_s,
                              .fields = {{.label = u"Korisnik - User:"_s}, secret(u"Šifra - Password:"_s)},
                              .refuse = [&](const QStringList& values) {
                                  user = store.check(values[0], values[1]);
                                  return user || ++wrong == attempts
                                             ? QString()
                                             : u"Ime ili šifra nisu ispravni. - Wrong name or password."_s;
                              }});
    if (typed && !user)
        boxes::C_GRESKA(u"Ime ili šifra nisu ispravni. - Wrong name or password."_s, u"STOP"_s);
    return typed ? user : std::nullopt;
}

// For the programs that ask who is there; a reader takes "0|*|1" when there is no such file.
bool writeCurrent(const User& user)
{
    const QString line = u"%1|%2|%3"_s.arg(QString::number(user.number), user.name, QString::number(user.status));
    return files::writeWhole(u"USER.TMP"_s, text::encode(line));
}

// Whoever reads USER.TMP must not find the rights of somebody who has left.
void forgetUser()
{
    current = {};
    if (files::exists(u"USER.TMP"_s))
        (void)writeCurrent({.number = 0, .name = u"*"_s, .status = 1}); // where it fails, so does every login
}

bool maySetCodes(const Store& store)
{
    const std::vector<User> all = store.users();
    return all.empty() || std::ranges::any_of(all, [](const User& user) {
               return user.number == current.number && user.status == administrator;
           });
}

bool checkCode(Store& store, int level, const QString& prompt)
{
    const Store::State state = store.state();
    if (state == Store::State::Damaged || state == Store::State::Unreadable) {
        reportUnusable(store, state);
        return false;
    }
    if (state == Store::State::Missing) {
        const auto first = askFirstUser(store);
        if (!first)
            return false;
        current = *first;
    }
    if (!store.hasCode(level)) {
        // Users who were set up since this program started have not logged in.
        if (current.number == 0 && state == Store::State::HasUsers && !XLOGIN_KALDERIX(store))
            return false;
        if (maySetCodes(store))
            return askNewCode(store, level);
        boxes::C_GRESKA(
            u"Nivo %1 još nema šifru.;Postavlja je administrator.;Level %1 has no password yet. An administrator sets it."_s
                .arg(level),
            u"STOP"_s);
        return false;
    }
    bool right = false;
    int wrong = 0;
    const auto typed = boxes::service().ask(
        {.title = u"Kontrolna šifra - Control code"_s,
         .lines = prompt.isEmpty() ? QStringList() : QStringList{prompt},
         .fields = {secret(u"Tajna šifra, nivo - Secret password, level %1:"_s.arg(level))},
         .refuse = [&](const QStringList& values) {
             right = store.checkCode(level, values[0]);
             return right || ++wrong == attempts ? QString() : u"Šifra nije ispravna. - Wrong password."_s;
         }});
    if (typed && !right)
        boxes::C_GRESKA(u"Šifra nije ispravna. - Wrong password."_s, u"STOP"_s);
    return typed && right;
}

} // namespace

std::optional<User> identify(Store& store)
{
    const Store::State state = store.state();
    switch (state) {
    case Store::State::Empty: return User();
    case Store::State::Missing: return askFirstUser(store);
    case Store::State::HasUsers: return askUser(store);
    case Store::State::Damaged:
    case Store::State::Unreadable: break;
    }
    reportUnusable(store, state);
    return {};
}

std::optional<User> XLOGIN_KALDERIX(Store store)
{
    forgetUser();
    std::optional<User> user = identify(store);
    if (user && user->number && !writeCurrent(*user)) {
        boxes::C_GRESKA(u"Fajl ne može da se upiše - The file cannot be written:;USER.TMP"_s);
        user.reset();
    }
    if (user)
        current = *user;
    return user;
}

void XLOGOUT_KALDERIX()
{
    forgetUser();
}

const User& currentUser()
{
    return current;
}

bool mayReplaceCode(const Store& store, int level, const QString& prompt)
{
    return !store.users().empty() || !store.hasCode(level) || C__SIFRA(level, prompt, store);
}

bool askNewCode(Store& store, int level)
{
    if (!mayReplaceCode(store, level))
        return false;
    const QStringList lines =
        store.hasCode(level)
            ? QStringList{u"Nova lozinka zamenjuje dosadašnju lozinku nivoa %1."_s.arg(level),
                          u"The new password replaces the present one of level %1."_s.arg(level)}
            : QStringList{
                u"Ovu operaciju štiti tajna šifra (lozinka) nivoa %1, koja još nije postavljena."_s.arg(level),
                u"Smisli je sada i zapamti. To nije šifra aparata."_s,
                u"A secret password of level %1 guards this operation, and none is set yet."_s.arg(level),
                u"Make one up now and remember it. It is not the code of a machine."_s};
    const auto typed = boxes::service().ask(
        {.title = u"Nova kontrolna šifra - New control code"_s,
         .lines = lines,
         .fields = {secret(u"Nova lozinka - New password:"_s),
                    secret(u"Ponovi lozinku - Repeat it:"_s),
                    {.label = u"Ista lozinka i za ostale nivoe - Use this password for the other levels too"_s,
                     .kind = Field::Kind::Tick}},
         .refuse = [](const QStringList& values) { return notTwiceTheSame(values[0], values[1]); }});
    if (!typed)
        return false;
    std::vector<int> meant{level};
    if (!typed->at(2).isEmpty())
        meant.assign(std::begin(levels), std::end(levels));
    for (const int each : meant)
        if (each != level && !mayReplaceCode(store, each))
            return false;
    return std::ranges::all_of(meant, [&](int each) { return store.setCode(each, typed->at(0)); })
           || couldNotWrite(store);
}

bool C__SIFRA(int level, const QString& prompt, Store store)
{
    return boxes::service().operatorCode(level, prompt, [&] { return checkCode(store, level, prompt); });
}

bool C__SIFRA(const QString& level, const QString& prompt, Store store)
{
    bool isNumber = false;
    const int number = level.trimmed().toInt(&isNumber);
    return isNumber && C__SIFRA(number, prompt, std::move(store));
}

} // namespace users
