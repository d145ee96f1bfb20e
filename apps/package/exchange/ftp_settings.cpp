#include "apps/package/exchange/ftp_settings.h"

#include "platform/files/write_whole.h"
#include "shared/settings/settings.h"

#include <sodium.h>

namespace package {

namespace {

constexpr QStringView section = u"FTP";
constexpr settings::Text host{settings::SOLVAR_INI, section, u"FTP_HOST"};
constexpr settings::Text login{settings::SOLVAR_INI, section, u"FTP_LOGIN"};
constexpr settings::Text password{settings::SOLVAR_INI, section, u"FTP_PASSWORD"};
constexpr settings::Text name{settings::SOLVAR_INI, section, u"FTP_NAZIV"};

// In the program folder, so that a worker's folder can be carried to another computer.
constexpr QStringView keyFile = u"FTP.KEY";
constexpr QStringView mark = u"p1:"; // then nonce and cipher text in Base64

unsigned char* raw(QByteArray& bytes)
{
    return reinterpret_cast<unsigned char*>(bytes.data());
}

std::optional<QByteArray> storedKey()
{
    std::optional<QByteArray> key = files::readWhole(keyFile.toString());
    return key && key->size() == crypto_secretbox_KEYBYTES && sodium_init() >= 0 ? key : std::nullopt;
}

std::optional<QString> protect(const QString& plain)
{
    if (plain.isEmpty())
        return plain;
    if (sodium_init() < 0)
        return std::nullopt;
    std::optional<QByteArray> key = storedKey();
    if (!key) {
        key = QByteArray(crypto_secretbox_KEYBYTES, '\0');
        crypto_secretbox_keygen(raw(*key));
        if (!files::writeWhole(keyFile.toString(), *key, nullptr, files::For::Owner))
            return std::nullopt;
    }
    QByteArray text = plain.toUtf8();
    QByteArray nonce(crypto_secretbox_NONCEBYTES, '\0'), cipher(text.size() + crypto_secretbox_MACBYTES, '\0');
    randombytes_buf(nonce.data(), crypto_secretbox_NONCEBYTES);
    crypto_secretbox_easy(raw(cipher), raw(text), static_cast<size_t>(text.size()), raw(nonce), raw(*key));
    return mark.toString() + QString::fromLatin1((nonce + cipher).toBase64());
}

// Empty where the key is lost or another one: the password must then be entered again.
QString unprotect(const QString& stored)
{
    QByteArray nonce = QByteArray::fromBase64(stored.mid(mark.size()).toLatin1());
    QByteArray cipher = nonce.mid(crypto_secretbox_NONCEBYTES);
    std::optional<QByteArray> key = storedKey();
    if (!key || cipher.size() <= crypto_secretbox_MACBYTES)
        return {};
    QByteArray text(cipher.size() - crypto_secretbox_MACBYTES, '\0');
    const int refused =
        crypto_secretbox_open_easy(raw(text), raw(cipher), static_cast<size_t>(cipher.size()), raw(nonce), raw(*key));
    return refused ? QString() : QString::fromUtf8(text);
}

QString cut(const QString& value, int width = FtpSettings::width)
{
    return value.left(width).trimmed();
}

} // namespace

FtpSettings ftpSettings()
{
    if (!host.isStored()) {
        std::ignore = storeFtpSettings({}); // the empty keys only show where the settings belong
        return {};
    }
    const QString stored = password.get();
    const bool isProtected = stored.startsWith(mark);
    if (const auto enciphered = isProtected || stored.isEmpty() ? std::nullopt : protect(cut(stored)))
        std::ignore = password.set(*enciphered); // it is tried again at the next reading
    return {cut(host.get(), FtpSettings::hostWidth), cut(login.get()), cut(isProtected ? unprotect(stored) : stored),
            ftpServerName()};
}

bool storeFtpSettings(const FtpSettings& server)
{
    const std::optional<QString> enciphered = protect(server.FTP_PASSWORD.trimmed());
    return enciphered && files::updateIni(settings::SOLVAR_INI.toString(), [&](files::IniFile& file) {
               for (const auto& [setting, value] : {std::pair(host, server.FTP_HOST),
                                                    {login, server.FTP_LOGIN},
                                                    {password, *enciphered},
                                                    {name, server.FTP_NAZIV}})
                   file.set(section.toString(), setting.key.toString(), value.trimmed());
           });
}

QString ftpServerName()
{
    return cut(name.get());
}

} // namespace package
