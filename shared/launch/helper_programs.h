// The separate programs in the program folder: which are there, and starting them.
#pragma once

#include <QString>
#include <QStringList>

#include <array>

namespace launch {

inline constexpr std::array helperPrograms = {
    "DBMENDER.EXE", "SETUPPER.EXE", "PACKRAT.EXE",  "KEYWARDEN.EXE", "SHAREHOST.EXE", "NOTEEDIT.EXE",
    "DBTOGGLE.EXE", "SKYLIFT1.EXE", "SKYDROP1.EXE", "SKYLIST1.EXE",  "ROLLCALL.EXE",  "SNAPVIEW.EXE",
};

QString pathOf(const QString& program); // in the program folder

// What was there when the main window opened; a menu asks it again and again.
class HelperPresence {
public:
    bool FINDFILE(const QString& program) const; // whether the menu entry of the program is enabled

    bool alwaysEnabled = false;
    std::array<bool, helperPrograms.size()> present = {};
};
HelperPresence INIT_FINDFILE();

// Starts a program by its path in the program folder. One that is missing is named in a box or signalled by a tone, as
// the user has set it. Without `beside` the windows take no input until it has ended.
void STARTUJ_EXE(const QString& program, const QStringList& arguments = {}, const QString& shownName = {},
                 bool beside = true);
bool findHelper(const QString& program, const QString& shownName); // false after the box or the tone
inline void STARTUJ(const QString& program, const QStringList& arguments)
{
    STARTUJ_EXE(program, arguments);
}
inline void START1(const QString& program, const QString& shownName = {})
{
    STARTUJ_EXE(program, {}, shownName, false);
}
inline void START2(const QString& program, const QString& shownName = {})
{
    STARTUJ_EXE(program, {}, shownName);
}

} // namespace launch
