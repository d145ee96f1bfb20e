#include "tools/ftp/server.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "tools/ftp/system.h"

#include <QBuffer>
#include <QCryptographicHash>
#include <QRegularExpression>
#include <QSslCertificate>
#include <QSslKey>
#include <QUrl>

#include <algorithm>
#include <utility>

#include <curl/curl.h>

namespace ftp {

namespace {

// Far above any package; a server must not be able to fill the memory.
constexpr qint64 largestFile = 512 << 20;
constexpr qint64 largestListing = 4 << 20;
constexpr long fileUnavailable = 550;
constexpr long slowest = 100; // bytes in a second; a line that carries less is broken
constexpr long villageLine = 1000;

bool hasControlCharacter(const QString& text)
{
    return std::ranges::any_of(text, [](QChar letter) { return letter.category() == QChar::Other_Control; });
}

// A longer name fits into no folder of some computers, and would hold up the packages behind it.
constexpr qsizetype longestName = 100;

bool isUsableName(const QString& name)
{
    return !name.isEmpty() && name.size() <= longestName && !hasControlCharacter(name) && !name.contains(u',')
           && !name.contains(u'|') && !name.contains(QChar::ReplacementCharacter) && files::safeName(name) == name;
}

QByteArray pinnedKey(const QByteArray& certificate)
{
    const QSslKey key = QSslCertificate(certificate).publicKey();
    if (key.isNull())
        throw Failure{u"SERVER.PEM holds no certificate"_s};
    return "sha256//" + QCryptographicHash::hash(key.toDer(), QCryptographicHash::Sha256).toBase64();
}

} // namespace

// libcurl ends an upload by closing its socket. What the server still sends there, such as the session tickets of
// TLS 1.3, would then come back as a reset, and the server drops what it has not read yet. So a socket only stops
// sending, and is closed when the server has answered.
class ServerFolder::Sockets {
public:
    ~Sockets() { close(); }

    void close()
    {
        for (const qintptr socket : std::exchange(sockets_, {}))
            closeSocket(socket);
    }

    static int endSending(void* self, curl_socket_t socket)
    {
        ftp::endSending(static_cast<qintptr>(socket));
        static_cast<Sockets*>(self)->sockets_ << static_cast<qintptr>(socket);
        return 0;
    }

private:
    QList<qintptr> sockets_;
};

// One call of libcurl; all of them share the connection.
class ServerFolder::Request {
public:
    // `path` lies in the folder; an empty one, or one that ends in "/", is a folder.
    Request(const ServerFolder& server, const QString& path) : curl_(server.curl_.get()), closing_(*server.closing_)
    {
        const ServerAccess& access = server.access_;
        const QByteArray address =
            "ftp://" + access.host.toUtf8() + '/' + QUrl::toPercentEncoding(server.folder_ + u'/' + path, "/");
        const long patience = static_cast<long>(access.patience.count());
        curl_easy_reset(curl_);
        set(CURLOPT_URL, address.constData());
        set(CURLOPT_USERNAME, access.login.toUtf8().constData());
        set(CURLOPT_PASSWORD, access.password.toUtf8().constData());
        set(CURLOPT_PROXY, "");
        set(CURLOPT_CONNECTTIMEOUT, patience);
        set(CURLOPT_SERVER_RESPONSE_TIMEOUT, patience);
        set(CURLOPT_LOW_SPEED_LIMIT, slowest);
        set(CURLOPT_LOW_SPEED_TIME, patience);
        set(CURLOPT_ERRORBUFFER, error_);
        set(CURLOPT_WRITEFUNCTION, &Request::receive);
        set(CURLOPT_WRITEDATA, this);
        set(CURLOPT_HEADERFUNCTION, &Request::hear);
        set(CURLOPT_HEADERDATA, this);
        set(CURLOPT_CLOSESOCKETFUNCTION, &Sockets::endSending);
        set(CURLOPT_CLOSESOCKETDATA, &closing_);
        if (server.pinnedKey_.isEmpty()) {
            set(CURLOPT_USE_SSL, static_cast<long>(CURLUSESSL_TRY));
        } else {
            set(CURLOPT_USE_SSL, static_cast<long>(CURLUSESSL_ALL));
            set(CURLOPT_PINNEDPUBLICKEY, server.pinnedKey_.constData());
            set(CURLOPT_SSL_VERIFYPEER, 0L);
            set(CURLOPT_SSL_VERIFYHOST, 0L);
        }
    }

    ~Request()
    {
        curl_easy_reset(curl_); // it holds pointers into this
        closing_.close();
    }
    Request(const Request&) = delete;
    Request& operator=(const Request&) = delete;

    template <typename Value>
    void set(CURLoption option, Value value)
    {
        if (const CURLcode code = curl_easy_setopt(curl_, option, value))
            fail(code);
    }

    template <typename Value>
    Value info(CURLINFO what) const
    {
        Value value = -1;
        curl_easy_getinfo(curl_, what, &value);
        return value;
    }

    void perform()
    {
        if (const CURLcode code = curl_easy_perform(curl_))
            fail(code);
    }

    // False when the server answers that the file or its folder is not there, or refuses a command.
    bool performIfPossible()
    {
        const CURLcode code = curl_easy_perform(curl_);
        const bool missing = code == CURLE_REMOTE_FILE_NOT_FOUND || code == CURLE_REMOTE_ACCESS_DENIED
                             || code == CURLE_FTP_COULDNT_RETR_FILE;
        if (code == CURLE_QUOTE_ERROR || (missing && info<long>(CURLINFO_RESPONSE_CODE) == fileUnavailable))
            return false;
        if (code)
            fail(code);
        return true;
    }

    QByteArray received;
    qint64 limit = largestListing;

private:
    // libcurl names the number of a refusal. Only the server's own words tell that its disk is full.
    [[noreturn]] void fail(CURLcode code) const
    {
        const bool isRefusal = answer_.startsWith('4') || answer_.startsWith('5');
        throw Failure{QString::fromUtf8(*error_ ? error_ : curl_easy_strerror(code))
                      + (isRefusal ? u": "_s + QString::fromUtf8(answer_) : QString())};
    }

    static size_t hear(char* bytes, size_t, size_t count, void* self)
    {
        static_cast<Request*>(self)->answer_ = QByteArray(bytes, static_cast<qsizetype>(count));
        return count;
    }

    static size_t receive(char* bytes, size_t, size_t count, void* self)
    {
        auto& request = *static_cast<Request*>(self);
        const auto size = static_cast<qsizetype>(count);
        if (request.received.size() + size > request.limit)
            return 0;
        request.received.append(bytes, size);
        return count;
    }

    CURL* curl_;
    Sockets& closing_;
    char error_[CURL_ERROR_SIZE] = {};
    QByteArray answer_; // the server's last line
};

ServerFolder::ServerFolder(const ServerAccess& access, const QString& folder)
    : access_(access), folder_(folder), closing_(std::make_unique<Sockets>()),
      curl_(curl_easy_init(), curl_easy_cleanup)
{
    static const QRegularExpression hostAndPort(uR"(\A([\w.-]+|\[[0-9a-fA-F:]+\])(:\d{1,5})?\z)"_s);
    if (access.host.isEmpty())
        throw Failure{u"No FTP server is set"_s};
    if (!hostAndPort.match(access.host).hasMatch())
        throw Failure{u"The host is no name or name:port"_s};
    if (hasControlCharacter(access.login + access.password + folder))
        throw Failure{u"A setting of the server holds a control character"_s};
    if (!curl_)
        throw Failure{u"libcurl does not start"_s};
    if (access.certificate)
        pinnedKey_ = pinnedKey(*access.certificate);
}

ServerFolder::~ServerFolder() = default;

QStringList ServerFolder::names()
{
    Request request(*this, {});
    request.set(CURLOPT_DIRLISTONLY, 1L);
    if (!request.performIfPossible())
        return {};
    QStringList names = QString::fromUtf8(request.received).replace(u"\r\n"_s, u"\n"_s).split(u'\n');
    names.removeIf([](const QString& name) { return !isUsableName(name); });
    names.removeDuplicates();
    names.sort();
    return names;
}

std::optional<RemoteFile> ServerFolder::find(const QString& name)
{
    Request request(*this, name);
    request.set(CURLOPT_NOBODY, 1L);
    request.set(CURLOPT_FILETIME, 1L);
    if (!request.performIfPossible())
        return std::nullopt;
    const qint64 size = request.info<curl_off_t>(CURLINFO_CONTENT_LENGTH_DOWNLOAD_T);
    if (size < 0)
        throw Failure{u"The server does not tell the size of "_s + name};
    const qint64 seconds = request.info<curl_off_t>(CURLINFO_FILETIME_T);
    return RemoteFile{size, seconds < 0 ? QDateTime() : QDateTime::fromSecsSinceEpoch(seconds)};
}

QByteArray ServerFolder::get(const QString& name, qint64 size)
{
    if (size > largestFile)
        throw Failure{name + u" is too large for a package"_s};
    Request request(*this, name);
    request.limit = largestFile;
    request.set(CURLOPT_IGNORE_CONTENT_LENGTH, 1L); // else libcurl stops where it expects the end
    request.perform();
    if (request.received.size() != size)
        throw Failure{name + u" did not arrive whole"_s};
    return request.received;
}

void ServerFolder::put(const QString& name, const QByteArray& content)
{
    QBuffer source;
    source.setData(content);
    source.open(QIODevice::ReadOnly);
    const curl_read_callback read = [](char* bytes, size_t size, size_t count, void* from) {
        return static_cast<size_t>(static_cast<QBuffer*>(from)->read(bytes, static_cast<qint64>(size * count)));
    };
    Request request(*this, name);
    // What the system has taken is sent for libcurl, but all of it may still wait for a slow line.
    const long patience = static_cast<long>(access_.patience.count() + content.size() / villageLine);
    request.set(CURLOPT_SERVER_RESPONSE_TIMEOUT, patience);
    request.set(CURLOPT_LOW_SPEED_TIME, patience);
    request.set(CURLOPT_UPLOAD, 1L);
    request.set(CURLOPT_READFUNCTION, read);
    request.set(CURLOPT_READDATA, &source);
    request.set(CURLOPT_INFILESIZE_LARGE, static_cast<curl_off_t>(content.size()));
    request.set(CURLOPT_FTP_CREATE_MISSING_DIRS, static_cast<long>(CURLFTP_CREATE_DIR_RETRY));
    request.perform();
}

bool ServerFolder::commands(const QStringList& lines)
{
    std::unique_ptr<curl_slist, void (*)(curl_slist*)> list(nullptr, curl_slist_free_all);
    for (const QString& line : lines)
        list.reset(curl_slist_append(list.release(), line.toUtf8().constData()));
    Request request(*this, {});
    request.set(CURLOPT_NOBODY, 1L);
    request.set(CURLOPT_POSTQUOTE, list.get()); // only these run inside the folder
    return request.performIfPossible();
}

bool ServerFolder::rename(const QString& from, const QString& to)
{
    return commands({u"RNFR "_s + from, u"RNTO "_s + to});
}

bool ServerFolder::remove(const QString& name)
{
    return commands({u"DELE "_s + name});
}

bool ServerFolder::makeFolder(const QString& name)
{
    return commands({u"MKD "_s + name});
}

bool ServerFolder::hasFolder(const QString& name)
{
    Request request(*this, name + u'/');
    request.set(CURLOPT_NOBODY, 1L);
    return request.performIfPossible();
}

} // namespace ftp
