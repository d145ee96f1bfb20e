// Users, their passwords and the operator codes of the levels, kept as salted hashes in one file of the program folder;
// and the questions for them.
#pragma once

#include "platform/text/literals.h"

#include <QString>

#include <functional>
#include <optional>
#include <vector>

namespace users {

constexpr int administrator = 4; // the status that may set users and codes
constexpr int firstNumber = 3;   // of the first user
constexpr int lastNumber = 99;   // of all

struct User {
    int number = 0; // 1 to 99; 0 = nobody is set up
    QString name;
    int status = 0;

    bool operator==(const User&) const = default;
};

// What it takes to compute one hash, and what a wrong answer costs. Only tests take less.
struct Cost {
    unsigned long long operations = 2;
    size_t memory = 64 << 20;
    int pause = 500; // milliseconds after a wrong answer, more after each further one
};

class Store {
public:
    explicit Store(const QString& file = u"USERS.CFG"_s, const Cost& cost = {});

    // Nobody may pass while it is damaged, or may not be read by this user of the computer.
    enum class State { Missing, Empty, HasUsers, Damaged, Unreadable };
    State state() const;
    QString path() const; // of the file

    std::vector<User> users() const; // by number
    // For a new user; 0 = there are as many as can be. Readings keep the number of who read them, also when he has
    // left, so one that was given before comes only when there is no other.
    int nextNumber() const;
    bool wasGiven(int number) const;
    std::optional<User> check(const QString& name, const QString& password) const;

    // False when nothing was changed: the file could not be written, or it exists already, or the user does not suit.
    [[nodiscard]] bool createWithoutUsers();
    [[nodiscard]] bool removeUser(int number);
    // No password = as it was. Number 0 = a new user, who gets the next one. Returns the number; 0 = nothing was
    // changed.
    [[nodiscard]] int setUser(User user, const std::optional<QString>& password);

    // Why this user cannot be stored, as a text for the person who enters it; empty = he can.
    QString unsuitable(const User& user) const;

    bool hasCode(int level) const;
    bool checkCode(int level, const QString& code) const;
    [[nodiscard]] bool setCode(int level, const QString& code);

private:
    struct Content;
    std::optional<Content> read() const;
    bool change(const std::function<bool(Content&)>& change);
    QByteArray hash(const QString& secret) const;
    bool fits(const QByteArray& hash, const QString& secret) const;

    QString file_;
    Cost cost_;
};

// The levels of the operator codes, each named after what it mostly guards.
constexpr int itemLevel = 1;        // deleting one reading, and other small changes
constexpr int registerLevel = 3;    // adding to the registers and changing them
constexpr int accountLevel = 5;     // emptying an account
constexpr int removalLevel = 6;     // removing a company or venue; moving a machine into the history
constexpr int maintenanceLevel = 7; // whole tables, and clearing a machine's memory
constexpr int levels[] = {itemLevel, registerLevel, accountLevel, removalLevel, maintenanceLevel};

// Nothing = refused or cancelled: the program must end before anything can be done. Where nobody is set up nobody is
// asked, and the user is number 0. The login leaves "number|name|status" in USER.TMP for other programs.
[[nodiscard]] std::optional<User> XLOGIN_KALDERIX(Store store = Store());
[[nodiscard]] std::optional<User> identify(Store& store); // the same question alone
void XLOGOUT_KALDERIX();
const User& currentUser(); // of the last login; number 0 = nobody

// Asks for the operator code of a level, and true only for the right one. A level without a code asks to set it.
[[nodiscard]] bool C__SIFRA(int level, const QString& prompt = {}, Store store = Store());
[[nodiscard]] bool C__SIFRA(const QString& level, const QString& prompt = {}, Store store = Store());

// While there are no users nobody has shown who he is, and only the code itself gives the right to replace it.
bool mayReplaceCode(const Store& store, int level, const QString& prompt = u"Dosadašnja - The present one"_s);

// The prompt for a new code, for all levels if so ticked. False = cancelled, refused or not written.
bool askNewCode(Store& store, int level);

} // namespace users
