#include "platform/files/lock_file.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QLockFile>
#include <QThread>

#include <algorithm>
#include <map>
#include <stdexcept>

#include <sodium.h>

namespace users {
namespace {

constexpr int lockPatience = 2000; // milliseconds
constexpr int longestPause = 6;    // times the pause after the first wrong answer

struct StoredUser {
    User user;
    QByteArray password; // hash
};

bool sameName(const QString& one, const QString& other)
{
    return text::upper(one.trimmed()) == text::upper(other.trimmed());
}

int wrongInARow = 0; // in this program

// Passes the answer on; a wrong one takes a while, so that nobody tries a thousand.
template <class Answer>
Answer slowedDown(Answer answer, const Cost& cost)
{
    wrongInARow = answer ? 0 : std::min(wrongInARow + 1, longestPause);
    if (!answer)
        QThread::msleep(cost.pause * wrongInARow);
    return answer;
}

} // namespace

struct Store::Content {
    std::vector<StoredUser> users;
    std::map<int, QByteArray> codes; // hashes by level
    int last = 0;                    // the highest number that a user has had

    static std::optional<Content> from(const QByteArray& file)
    {
        const QJsonObject all = QJsonDocument::fromJson(file).object();
        if (!all[u"users"].isArray() || !all[u"codes"].isObject() || !all[u"last"].isDouble())
            return {};
        Content content;
        content.last = all[u"last"].toInt();
        for (const QJsonValue& value : all[u"users"].toArray()) {
            const QJsonObject user = value.toObject();
            content.users.push_back({{user[u"number"].toInt(), user[u"name"].toString(), user[u"status"].toInt()},
                                     user[u"password"].toString().toLatin1()});
            const auto& [read, password] = content.users.back();
            if (!read.number || read.number > content.last || password.isEmpty())
                return {};
        }
        const QJsonObject codes = all[u"codes"].toObject();
        for (auto code = codes.begin(); code != codes.end(); ++code)
            content.codes[code.key().toInt()] = code.value().toString().toLatin1();
        return content;
    }

    int nextNumber() const
    {
        if (last < lastNumber)
            return std::max(last + 1, firstNumber);
        int number = firstNumber;
        while (std::ranges::any_of(users, [&](const StoredUser& stored) { return stored.user.number == number; }))
            ++number;
        return number <= lastNumber ? number : 0;
    }

    QByteArray toFile() const
    {
        QJsonArray list;
        for (const auto& [user, password] : users) {
            list += QJsonObject{{u"number"_s, user.number},
                                {u"name"_s, user.name},
                                {u"status"_s, user.status},
                                {u"password"_s, QString::fromLatin1(password)}};
        }
        QJsonObject byLevel;
        for (const auto& [level, code] : codes)
            byLevel[QString::number(level)] = QString::fromLatin1(code);
        return QJsonDocument(QJsonObject{{u"users"_s, list}, {u"codes"_s, byLevel}, {u"last"_s, last}}).toJson();
    }
};

Store::Store(const QString& file, const Cost& cost) : file_(file), cost_(cost)
{
    if (sodium_init() < 0)
        throw std::runtime_error("libsodium does not start");
}

std::optional<Store::Content> Store::read() const
{
    const auto file = files::readWhole(file_);
    return file ? Content::from(*file) : std::nullopt;
}

bool Store::change(const std::function<bool(Content&)>& change)
{
    QLockFile lock(path() + u".lock"_s);
    if (!files::tryLock(lock, lockPatience))
        return false;
    auto content = files::exists(file_) ? read() : std::optional(Content());
    return content && change(*content) && files::writeWhole(file_, content->toFile(), nullptr, files::For::Owner);
}

QByteArray Store::hash(const QString& secret) const
{
    const QByteArray bytes = secret.normalized(QString::NormalizationForm_C).toUtf8();
    QByteArray result(crypto_pwhash_STRBYTES, '\0');
    if (crypto_pwhash_str(result.data(), bytes.constData(), size_t(bytes.size()), cost_.operations, cost_.memory) != 0)
        throw std::runtime_error("not enough memory to protect a password");
    return result.left(result.indexOf('\0'));
}

bool Store::fits(const QByteArray& hash, const QString& secret) const
{
    const QByteArray bytes = secret.normalized(QString::NormalizationForm_C).toUtf8();
    return crypto_pwhash_str_verify(hash.constData(), bytes.constData(), size_t(bytes.size())) == 0;
}

QString Store::path() const
{
    return files::native(file_);
}

Store::State Store::state() const
{
    // Read once: a file that another program lets go of between two attempts would seem damaged.
    const auto file = files::readWhole(file_);
    if (!file)
        return files::exists(file_) ? State::Unreadable : State::Missing;
    const auto content = Content::from(*file);
    if (!content)
        return State::Damaged;
    return content->users.empty() ? State::Empty : State::HasUsers;
}

std::vector<User> Store::users() const
{
    std::vector<User> result;
    if (const auto content = read()) {
        for (const StoredUser& stored : content->users)
            result.push_back(stored.user);
    }
    return result;
}

int Store::nextNumber() const
{
    return read().value_or(Content()).nextNumber();
}

bool Store::wasGiven(int number) const
{
    return number <= read().value_or(Content()).last;
}

std::optional<User> Store::check(const QString& name, const QString& password) const
{
    std::optional<User> found;
    if (const auto content = read()) {
        for (const StoredUser& stored : content->users) {
            if (sameName(stored.user.name, name) && fits(stored.password, password))
                found = stored.user;
        }
    }
    return slowedDown(found, cost_);
}

bool Store::createWithoutUsers()
{
    return !files::exists(file_) && change([](Content&) { return true; });
}

QString Store::unsuitable(const User& user) const
{
    const std::vector<User> all = users();
    if (user.name.trimmed().isEmpty())
        return u"Upiši ime. - Enter the name."_s;
    if (user.name.contains(u'|') || !text::fits(user.name)) // it stands in USER.TMP between two "|"
        return u"Ime sadrži znak koji nije dozvoljen. - The name has a sign that is not allowed."_s;
    if (user.number < 0 || user.number > lastNumber)
        return u"Broj korisnika je od 1 do 99. - User numbers go from 1 to 99."_s;
    if (std::ranges::any_of(
            all, [&](const User& other) { return other.number != user.number && sameName(other.name, user.name); }))
        return u"Korisnik sa tim imenom već postoji. - That name is taken."_s;
    const bool anyAdministrator = user.status == administrator || std::ranges::any_of(all, [&](const User& other) {
                                      return other.number != user.number && other.status == administrator;
                                  });
    return anyAdministrator ? QString()
                            : u"Bar jedan korisnik mora da bude administrator. - One user must be an administrator."_s;
}

int Store::setUser(User user, const std::optional<QString>& password)
{
    if (password && password->isEmpty())
        return 0;
    const QByteArray newPassword = password ? hash(*password) : QByteArray();
    const bool isSet = change([&](Content& content) {
        if (!unsuitable(user).isEmpty()) // now that nobody else can add one
            return false;
        if (user.number == 0)
            user.number = content.nextNumber();
        if (user.number == 0)
            return false;
        auto place =
            std::ranges::lower_bound(content.users, user.number, {}, [](const StoredUser& s) { return s.user.number; });
        if (place == content.users.end() || place->user.number != user.number) {
            if (!password)
                return false;
            place = content.users.insert(place, StoredUser());
        }
        place->user = user;
        content.last = std::max(content.last, user.number);
        if (password)
            place->password = newPassword;
        return true;
    });
    return isSet ? user.number : 0;
}

bool Store::removeUser(int number)
{
    return change([&](Content& content) {
        const auto isIt = [&](const StoredUser& stored) { return stored.user.number == number; };
        const auto rest = [&](const StoredUser& stored) {
            return !isIt(stored) && stored.user.status == administrator;
        };
        const bool last = content.users.size() == 1;
        return (last || std::ranges::any_of(content.users, rest)) && std::erase_if(content.users, isIt) > 0;
    });
}

bool Store::hasCode(int level) const
{
    const auto content = read();
    return content && content->codes.contains(level);
}

bool Store::checkCode(int level, const QString& code) const
{
    const auto content = read();
    return slowedDown(content && content->codes.contains(level) && fits(content->codes.at(level), code), cost_);
}

bool Store::setCode(int level, const QString& code)
{
    return !code.isEmpty() && change([&](Content& content) {
        content.codes[level] = hash(code);
        return true;
    });
}

} // namespace users
