// Texts in and about file names.
#pragma once

#include <QString>

namespace galvina {

QString Num_Zero_Format(qint64 value, int width); // "007"; a longer number is not cut
QString MakeSizeString(qint64 bytes);             // "1023 byte", "1.5 KByte", "1 MByte"
QString TXT_TextByNum(const QString& singular, const QString& plural, qint64 count);

// Blanks and signs that trouble file names become "_", a run of them one. The extra set is - + = ( ).
QString Text_Filter_Filename(const QString& text, bool keepDots, bool extraSet);
QString Filter_BadSymbols(const QString& text, QStringView removed, QStringView replaced = {},
                          QStringView replacement = {});

QString MyFile_Name(const QString& path);      // without the folder
QString nameOfCopy(const QString& path);       // the same, and "E" for the drive "E:/", which has no name
QString FileExt(const QString& path);          // ".jpg": with its dot, in small letters; "" = none
QString withoutExtension(const QString& path); // the folder stays

} // namespace galvina
