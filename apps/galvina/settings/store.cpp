#include "apps/galvina/settings/store.h"

#include "platform/files/ini.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"

#include <QScopedValueRollback>

#include <algorithm>

namespace galvina {

namespace {

// The file is handled byte by byte (code page 1250 keeps every byte), so values of both encodings can stand in it.
QString stored(const QString& value)
{
    return text::decode(value.toUtf8());
}

QString valueOf(const QString& stored)
{
    const QByteArray bytes = text::encode(stored);
    return bytes.isValidUtf8() ? QString::fromUtf8(bytes) : stored;
}

int number(const files::IniFile& ini, const QString& section, const QString& name, int otherwise)
{
    bool isNumber = false;
    const int value = ini.value(section, name).value_or(QString()).toInt(&isNumber);
    return isNumber ? value : otherwise;
}

// The stored count may be anything, so the keys that are there decide how far to look.
QStringList entries(const files::IniFile& ini, const QString& section, const QString& name)
{
    const qsizetype count = std::min<qsizetype>(number(ini, section, name + u"CNT"_s, 0), ini.keys(section).size());
    QStringList list;
    for (qsizetype i = 0; i < count; ++i) {
        if (const QString entry = ini.value(section, name + QString::number(i)).value_or(QString()); !entry.isEmpty())
            list += valueOf(entry);
    }
    return list;
}

bool isEntryKey(const QString& key, const QString& name)
{
    return key.size() > name.size() && key.startsWith(name, Qt::CaseInsensitive)
           && std::all_of(key.begin() + name.size(), key.end(), [](QChar c) { return c.isDigit(); });
}

QString placeSection(const QString& window)
{
    return TMyOptions::GetRegistry_MyPath() + u"\\Forms\\"_s + window;
}

} // namespace

TMyOptions::TMyOptions(const QString& fileName)
    : file_(files::GDE_EXE() + u'/' + (fileName.isEmpty() ? u"Galvina.ini"_s : fileName))
{
}

QString TMyOptions::GetRegistry_MyPath()
{
    return u"Software\\Quorvane\\Morvel Galvina"_s;
}

files::IniFile TMyOptions::content() const
{
    return open_ ? *open_ : files::IniFile(text::decode(files::readWhole(file_).value_or(QByteArray())));
}

bool TMyOptions::together(const std::function<void()>& work)
{
    if (open_) {
        work();
        return true;
    }
    return files::updateIni(file_, [&](files::IniFile& ini) {
        const QScopedValueRollback guard(open_, &ini);
        work();
    });
}

QString TMyOptions::LoadValue(const QString& section, const QString& name, const QString& otherwise) const
{
    const auto value = content().value(section, name);
    return value ? valueOf(*value) : otherwise;
}

int TMyOptions::LoadValue(const QString& section, const QString& name, int otherwise) const
{
    return number(content(), section, name, otherwise);
}

bool TMyOptions::LoadValue(const QString& section, const QString& name, bool otherwise) const
{
    return LoadValue(section, name, int(otherwise)) != 0;
}

QRect TMyOptions::LoadValue(const QString& section, const QString& name, const QRect& otherwise) const
{
    const files::IniFile ini = content();
    const auto side = [&](const QString& ending, int usual) { return number(ini, section, name + ending, usual); };
    return {QPoint(side(u"_rL"_s, otherwise.left()), side(u"_rT"_s, otherwise.top())),
            QPoint(side(u"_rR"_s, otherwise.right()), side(u"_rB"_s, otherwise.bottom()))};
}

bool TMyOptions::SaveValue(const QString& section, const QString& name, const QString& value)
{
    return together([&] { open_->set(section, name, stored(value)); });
}

bool TMyOptions::SaveValue(const QString& section, const QString& name, int value)
{
    return SaveValue(section, name, QString::number(value));
}

bool TMyOptions::SaveValue(const QString& section, const QString& name, bool value)
{
    return SaveValue(section, name, int(value));
}

bool TMyOptions::SaveValue(const QString& section, const QString& name, const QRect& value)
{
    return together([&] {
        SaveValue(section, name + u"_rL"_s, value.left());
        SaveValue(section, name + u"_rT"_s, value.top());
        SaveValue(section, name + u"_rR"_s, value.right());
        SaveValue(section, name + u"_rB"_s, value.bottom());
    });
}

QStringList TMyOptions::Load_Component(const QString& section, const QString& name, const QStringList& otherwise) const
{
    const QStringList list = entries(content(), section, name);
    return list.isEmpty() ? otherwise : list;
}

bool TMyOptions::Save_Component(const QString& section, const QString& name, const QStringList& list, int limit)
{
    return together([&] {
        const QStringList written = limit > 0 ? list.mid(0, limit + 1) : list;
        for (const QString& key : open_->keys(section)) {
            if (isEntryKey(key, name) && key.sliced(name.size()).toInt() >= written.size())
                open_->remove(section, key);
        }
        open_->set(section, name + u"CNT"_s, QString::number(list.size()));
        for (qsizetype i = 0; i < written.size(); ++i)
            open_->set(section, name + QString::number(i), stored(written[i]));
    });
}

QRect TMyOptions::Load_Form_Registry(const QString& window, QSize screen) const
{
    constexpr int farthest = 100000;
    const files::IniFile ini = content();
    const auto corner = [&](const QString& name) {
        return std::clamp(number(ini, placeSection(window), name, 50), 0, farthest);
    };
    const auto length = [&](const QString& name, int usual) {
        const int stored = number(ini, placeSection(window), name, usual);
        return stored < 10 ? usual : std::min(stored, farthest);
    };
    return {corner(u"FormLeft"_s), corner(u"FormTop"_s), length(u"FormWidth"_s, screen.width() - 200),
            length(u"FormHeight"_s, screen.height() - 200)};
}

bool TMyOptions::Save_Form_Registry(const QString& window, const QRect& place)
{
    return together([&] {
        SaveValue(placeSection(window), u"FormTop"_s, place.top());
        SaveValue(placeSection(window), u"FormLeft"_s, place.left());
        SaveValue(placeSection(window), u"FormWidth"_s, place.width());
        SaveValue(placeSection(window), u"FormHeight"_s, place.height());
    });
}

} // namespace galvina
