// The language of the photo organizer. Its texts are written in English; a language file replaces them.
//
// A language file is Language/NAME.lng in the program folder, in UTF-8: the section [Language] with Name, and the
// section [Texts] with lines "English text=translation". Square brackets around a text are left out there.
#pragma once

#include "platform/text/literals.h"

#include <vector>

namespace galvina {

// The English text itself where the language has no other. Captions of dialogs and of the main window need no call:
// translateWindow() finds them.
QString translated(const QString& english);

struct Language {
    QString name;
    QString file; // empty = English
};
std::vector<Language> languages(); // English first; empty when there is no language file
void useLanguage(const Language& language);

// Words from which messages are put together, in the language in use: TXT().txtTotal.
struct TtxtGLV {
    QString messFileNotFound = translated(u"File not found: %s"_s);
    QString txtBadMask = translated(u"Bad Mask"_s);
    QString txtBuildTree = translated(u"Build Tree"_s);
    QString txtCopy = translated(u"Copy"_s);
    QString txtDate = translated(u"Date"_s);
    QString txtEditor = translated(u"Editor"_s);
    QString txtEmpty = translated(u"Empty"_s);
    QString txtFile = translated(u"File"_s);
    QString txtFiles = translated(u"Files"_s);
    QString txtFolder = translated(u"Folder"_s);
    QString txtFolders = translated(u"Folders"_s);
    QString txtMove = translated(u"Move"_s);
    QString txtOK = translated(u"OK"_s);
    QString txtScanFiles = translated(u"Scan Files"_s);
    QString txtScanSubfolders = translated(u"Scan Subfolders"_s);
    QString txtSelected = translated(u"Selected"_s);
    QString txtSelectFolder = translated(u"Select Folder"_s);
    QString txtSize = translated(u"Size"_s);
    QString txtTags_Delete = translated(u"Delete Tags"_s);
    QString txtTags_Load = translated(u"Load Tags"_s);
    QString txtTags_Save = translated(u"Save Tags"_s);
    QString txtTotal = translated(u"Total"_s);
    QString str_CALENDAR = translated(u"Calendar"_s);
    QString str_FILES = translated(u"Files"_s);
    QString str_FOLDERS = translated(u"Folders"_s);
    QString Overwrite_Ask = translated(u"Ask"_s);
    QString Overwrite_Rename = translated(u"Rename"_s);
    QString Overwrite_Replace = translated(u"Replace"_s);
    QString Overwrite_Skip = translated(u"Skip"_s);
};

inline TtxtGLV TXT()
{
    return {};
}

QStringList overwriteTexts(); // what to do when a file exists, in the order of the overwrite modes

} // namespace galvina
