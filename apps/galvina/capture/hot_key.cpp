#include "apps/galvina/capture/hot_key.h"

#include "platform/text/literals.h"

#include <map>

namespace galvina {
namespace {

enum Modifier { Alt = 1, Ctrl = 2, Shift = 4 };

bool isFunctionKey(int key)
{
    return key >= firstFunctionKey && key < firstFunctionKey + functionKeys;
}

} // namespace

int Key_BoolToNum(HotKey hotKey)
{
    return (hotKey.alt ? Alt : 0) | (hotKey.ctrl ? Ctrl : 0) | (hotKey.shift ? Shift : 0);
}

QString HotKeyToStr(HotKey hotKey)
{
    return QString::number(Key_BoolToNum(hotKey)) + QChar(hotKey.key);
}

HotKey StrToHotKey(const QString& text)
{
    const QString trimmed = text.trimmed();
    if (trimmed.isEmpty())
        return HotKey_Default_Capture;
    const int bits = trimmed[0].isDigit() ? trimmed[0].digitValue() : Alt | Ctrl | Shift;
    return {.shift = (bits & Shift) != 0,
            .alt = (bits & Alt) != 0,
            .ctrl = (bits & Ctrl) != 0,
            .key = trimmed.size() == 2 ? trimmed[1].unicode() : 'K'};
}

QString ShowHotKey(HotKey hotKey)
{
    return (hotKey.shift ? u"Shift+"_s : QString()) + (hotKey.ctrl ? u"Ctrl+"_s : QString())
           + (hotKey.alt ? u"Alt+"_s : QString()) + keyName(hotKey.key);
}

QString keyName(int key)
{
    constexpr int keypadZero = 96;
    if ((key >= '0' && key <= '9') || (key >= 'A' && key <= 'Z'))
        return QChar(key);
    if (isFunctionKey(key))
        return u"F%1"_s.arg(key - firstFunctionKey + 1);
    if (key >= keypadZero && key < keypadZero + 10)
        return u"KP_%1"_s.arg(key - keypadZero);
    static const std::map<int, const char*> names = {{33, "Page_Up"},      {34, "Page_Down"},     {35, "End"},
                                                     {36, "Home"},         {37, "Left"},          {38, "Up"},
                                                     {39, "Right"},        {40, "Down"},          {44, "Print"},
                                                     {45, "Insert"},       {46, "Delete"},        {106, "KP_Multiply"},
                                                     {107, "KP_Add"},      {109, "KP_Subtract"},  {111, "KP_Divide"},
                                                     {145, "Scroll_Lock"}, {186, "semicolon"},    {187, "equal"},
                                                     {188, "comma"},       {189, "minus"},        {190, "period"},
                                                     {191, "slash"},       {192, "grave"},        {219, "bracketleft"},
                                                     {220, "backslash"},   {221, "bracketright"}, {222, "apostrophe"}};
    const auto found = names.find(key);
    return found == names.end() ? QString() : QString(found->second);
}

bool isUsable(HotKey hotKey)
{
    return !keyName(hotKey.key).isEmpty() && (hotKey.ctrl || hotKey.alt || isFunctionKey(hotKey.key));
}

} // namespace galvina
