#include "apps/vodevad/old_letters/uncalled.h"

#include "platform/boxes/boxes.h"
#include "platform/tables/change_rows.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"

namespace old_letters {

namespace {

QByteArray translated(QByteArray bytes, const QByteArray& from, QStringView to)
{
    const QByteArray letters = text::encode(to);
    for (char& byte : bytes) {
        if (const qsizetype at = from.indexOf(byte); at >= 0)
            byte = letters[at];
    }
    return bytes;
}

} // namespace

QByteArray SLOVA_OEM(QByteArray sevenBit)
{
    return translated(std::move(sevenBit), "@\\[]^", u"ŽĐŠĆČ");
}

QByteArray SLOVA_ANSI_OEM(QByteArray dos)
{
    constexpr QStringView letters = u"žšćčđŽĐŠĆČ";
    return translated(std::move(dos), text::encode(letters, text::CodePage::Dos852), letters);
}

void SLOVA(const QString& folder)
{
    using namespace database;
    if (!boxes::F_ND(u"Uređenje YU slova"_s, {}, u"?"_s, u"Slova"_s))
        return;
    const auto convert = [](tables::Row& machine) {
        for (const tables::Field field : {ROBN_, ROBK_, MESTO_, ADRESA_, OBJEKAT_})
            machine.set(field, text::decode(SLOVA_OEM(text::encode(machine.text(field)))));
    };
    if (const tables::Result result = tables::changeRows(folder, {{APS, convert}}))
        boxes::TON_PORUKE();
    else
        reportRefusalBriefly(result.named(u"REGISTAR-ŠIFARNIK"_s));
}

} // namespace old_letters
