// Lets the user choose a file or a folder. The dialogs rename and delete nothing, and the current folder of the process
// stays. The answer is a path of the system; empty = cancelled.
#pragma once

#include <QString>

namespace boxes {

// `start` is a folder, or a file to propose; empty = the program folder. `filter` as "Pages (*.html *.htm);;All (*)".
QString chooseFileToOpen(const QString& title, const QString& start, const QString& filter = {});

// Asks before it answers with a file that exists. A name typed without an ending gets `ending` ("pdf").
QString chooseFileToSave(const QString& title, const QString& start, const QString& filter = {},
                         const QString& ending = {});

QString chooseFolder(const QString& title, const QString& start);

void refuseAccessFile(const QString& file); // the box for a file that files::isAccessFile() names

} // namespace boxes
