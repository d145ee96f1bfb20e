// Serbian letters that older programs stored in other codings. No menu leads here.
#pragma once

#include <QByteArray>
#include <QString>

namespace old_letters {

// Asks, and then converts the names and places of all machines in the register from the 7-bit coding.
void SLOVA(const QString& folder);

QByteArray SLOVA_OEM(QByteArray sevenBit); // @ \ [ ] ^ become Ž Đ Š Ć Č of code page 1250
QByteArray SLOVA_ANSI_OEM(QByteArray dos); // the ten Serbian letters of code page 852; other bytes stay

} // namespace old_letters
