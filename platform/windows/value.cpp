#include "platform/windows/value.h"

#include "platform/text/dates.h"
#include "platform/text/numbers.h"

namespace windows {

Typed::Typed(ValueKind kind, QString text, int decimals) : kind_(kind), text_(std::move(text)), decimals_(decimals) {}

qint64 Typed::scaled(int decimals) const
{
    const int own = kind_ == ValueKind::Number ? std::max(decimals_, decimals) : decimals;
    const auto number = text::typedNumber(text_, own);
    return number ? text::withDecimals(*number, own, decimals) : 0;
}

QDate Typed::date() const
{
    return text::dateFromText(text_);
}

Value Value::of(QString& text, int width)
{
    return {.kind = ValueKind::Text,
            .width = width,
            .read = [&text] { return text; },
            .store =
                [&text](const Typed& typed) {
                    text = typed.text();
                    return true;
                }};
}

Value Value::ofWhole(qint64& number, int width)
{
    return {.kind = ValueKind::Number,
            .width = width,
            .read = [&number] { return text::numberText(number, 0); },
            .store =
                [&number](const Typed& typed) {
                    number = typed.whole();
                    return true;
                }};
}

Value Value::of(QDate& date)
{
    return {.kind = ValueKind::Date,
            .width = 10,
            .read = [&date] { return text::dateText(date); },
            .store =
                [&date](const Typed& typed) {
                    date = typed.date();
                    return true;
                }};
}

} // namespace windows
