// Users, their passwords and the operator codes of the levels, kept as salted hashes in one file of the program folder.
#pragma once

#include <QString>

#include <optional>
#include <vector>

namespace users {

struct User {
    int number = 0;
    QString name;
    int status = 0; // 4 may set codes and users
};

class Store { // USERS.CFG
public:
    explicit Store(const QString& file);

    enum class State { Missing, Empty, HasUsers, Damaged };
    State state() const;
    std::vector<User> users() const;
    std::optional<User> check(const QString& name, const QString& password) const;

    // False when the file could not be written; nothing has changed then.
    [[nodiscard]] bool createWithoutUsers();
    [[nodiscard]] bool setUser(const User& user, const std::optional<QString>& password);
    [[nodiscard]] bool removeUser(int number);

    bool hasCode(int level) const;
    bool checkCode(int level, const QString& code) const;
    [[nodiscard]] bool setCode(int level, const QString& code);

private:
    QString file_;
};

} // namespace users
