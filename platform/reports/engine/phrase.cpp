#include "platform/reports/engine/phrase.h"

#include "platform/text/blanks.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"

#include <algorithm>

namespace reports::engine {
namespace {

QString written(qint64 units, int decimals)
{
    QString text = text::numberText(units, decimals);
    const qsizetype first = units < 0;
    for (qsizetype end = text.size() - (decimals ? decimals + 1 : 0) - 3; end > first; end -= 3)
        text.insert(end, u',');
    return text;
}

QString written(QDate date)
{
    return date.isValid() ? text::dateText(date) : QString();
}

// Control characters would break a line or turn the writing round.
QString printable(QString text)
{
    for (QChar& c : text) {
        if ((c < u' ' || c > u'~') && !c.isSurrogate() && (!c.isPrint() || c.isSpace()))
            c = u' ';
    }
    return text::withoutTrailingBlanks(text);
}

qint64 valueOf(const Formula& formula, const Scope& scope, int decimals)
{
    qint64 result = 0;
    for (const Formula::Term& term : formula.terms) {
        qint64 value = 0;
        if (term.field < 0)
            value = formula.summed ? text::multiply(term.value, scope.count) : term.value;
        else
            value = formula.summed ? scope.sums[term.sum] : scope.rows.number(term.field);
        value = text::withDecimals(value, term.decimals, decimals);
        result = term.minus ? text::subtract(result, value) : text::add(result, value);
    }
    return result;
}

QString percent(const Piece& piece, const Scope& scope)
{
    const int decimals = std::max(piece.a.decimals, piece.b.decimals);
    const qint64 whole = valueOf(piece.b, scope, decimals);
    return written(whole ? text::multiplyAndDivide(valueOf(piece.a, scope, decimals), 10'000, whole) : 0, 2);
}

QString filled(const Piece& piece, const Scope& scope)
{
    switch (piece.kind) {
    case Piece::Text: return printable(scope.rows.text(piece.field));
    case Piece::Date: return written(scope.rows.date(piece.field));
    case Piece::Number: return written(valueOf(piece.a, scope, piece.a.decimals), piece.a.decimals);
    case Piece::Percent: return percent(piece, scope);
    case Piece::Count: return written(scope.count, 0);
    case Piece::Row: return QString::number(scope.row);
    case Piece::Page: return QString::number(scope.page);
    case Piece::Pages: return QString::number(scope.pages);
    default: return piece.text;
    }
}

Piece pieceOf(const Value& value)
{
    if (const Number* number = value.as<Number>())
        return {Piece::NumberValue, written(number->units, number->decimals)};
    if (const QDate* date = value.as<QDate>())
        return {Piece::Value, written(*date)};
    if (const bool* on = value.as<bool>())
        return {Piece::Value, *on ? u"Yes"_s : u"No"_s};
    return {Piece::Value, printable(value.text())};
}

bool isField(const QString& name)
{
    return name.endsWith(u'_');
}

bool isName(const QString& word)
{
    return std::ranges::all_of(word, [](QChar c) { return c.isLetterOrNumber() || c == u'_'; });
}

} // namespace

bool Phrase::isNumber() const
{
    return std::ranges::any_of(pieces, &Piece::isNumber) && std::ranges::all_of(pieces, [](const Piece& piece) {
               return piece.isNumber()
                      || (piece.kind == Piece::Literal
                          && std::ranges::none_of(piece.text, [](QChar c) { return c.isLetter(); }));
           });
}

QString Phrase::fill(const Scope& scope) const
{
    QString text;
    for (const Piece& piece : pieces)
        text += filled(piece, scope);
    return text;
}

QString Phrase::asHtml(const Scope& scope) const
{
    QString html;
    for (const Piece& piece : pieces)
        html += piece.kind == Piece::Literal ? piece.text : filled(piece, scope).toHtmlEscaped();
    return html;
}

Phrase PhraseReader::read(const QString& text, Use use, const Element& place)
{
    Phrase phrase;
    for (qsizetype done = 0; done < text.size();) {
        const qsizetype open = text.indexOf(u"{{"_s, done);
        if (open != done)
            phrase.pieces.push_back({Piece::Literal, text.mid(done, open < 0 ? -1 : open - done)});
        if (open < 0)
            break;
        const qsizetype close = text.indexOf(u"}}"_s, open);
        if (close < 0)
            place.fail(u"{{ without }}"_s);
        phrase.pieces.push_back(piece(text.sliced(open + 2, close - open - 2), use, place));
        done = close + 2;
    }
    return phrase;
}

Rows::Field PhraseReader::field(const QString& name, const Element& place) const
{
    const std::optional<Rows::Field> field = rows_.field(name);
    if (!field)
        place.fail(u"unknown field %1"_s.arg(name));
    return *field;
}

Piece PhraseReader::piece(const QString& inside, Use use, const Element& place)
{
    QStringList words = QString(inside).replace(u'+', u" + "_s).replace(u'-', u" - "_s).simplified().split(u' ');
    if (words.size() == 1 && !words.first().isEmpty() && isName(words.first())) {
        if (const std::optional<Piece> piece = named(words.first(), use, place))
            return *piece;
    }
    Piece piece{Piece::Number};
    const QString first = words.first().toLower();
    if (first == u"percent") {
        words.removeFirst();
        piece.kind = Piece::Percent;
        piece.a = formula(words, use != Use::Cell, place);
        piece.b = formula(words, use != Use::Cell, place);
    } else if (first == u"sum") {
        if (use == Use::Cell)
            place.fail(u"a row has no sums"_s);
        words.removeFirst();
        piece.a = formula(words, true, place);
    } else {
        piece.a = formula(words, use == Use::CellSum, place);
    }
    if (!words.isEmpty())
        place.fail(u"{{%1}} is not understood"_s.arg(inside));
    return piece;
}

// Nothing = a number field, which is a formula of one term.
std::optional<Piece> PhraseReader::named(const QString& name, Use use, const Element& place) const
{
    if (isField(name)) {
        const Rows::Field found = field(name, place);
        if (found.kind == Rows::Field::Number)
            return std::nullopt;
        if (use == Use::CellSum) // the text beside a number is that of one row
            return Piece{};
        return Piece{.kind = found.kind == Rows::Field::Date ? Piece::Date : Piece::Text, .field = found.index};
    }
    const auto only = [&](bool allowed, Piece::Kind kind) {
        if (!allowed)
            place.fail(u"{{%1}} cannot stand here"_s.arg(name));
        return Piece{kind};
    };
    const QString word = name.toLower();
    if (word == u"row")
        return only(use == Use::Cell, Piece::Row);
    if (word == u"count")
        return only(use != Use::Cell, Piece::Count);
    if (word == u"page" || word == u"pages")
        return only(use == Use::Page, word == u"page" ? Piece::Page : Piece::Pages);
    return pieceOf(lookup_(name));
}

// Takes its words from the front of the list.
Formula PhraseReader::formula(QStringList& words, bool summed, const Element& place)
{
    Formula formula{.terms = {}, .summed = summed};
    for (bool minus = false;; minus = words.takeFirst() == u"-") {
        if (words.isEmpty() || words.first().isEmpty() || !isName(words.first()))
            place.fail(u"a name is missing between {{ and }}"_s);
        const QString name = words.takeFirst();
        Formula::Term term{.minus = minus};
        if (isField(name)) {
            const Rows::Field found = field(name, place);
            if (found.kind != Rows::Field::Number)
                place.fail(u"%1 is no number"_s.arg(name));
            term.field = found.index;
            term.decimals = found.decimals;
            term.sum = size_t(std::ranges::find(summed_, found.index) - summed_.begin());
            if (summed && term.sum == summed_.size())
                summed_.push_back(found.index);
        } else {
            const Value value = lookup_(name).orElse(0);
            if (!value.as<Number>())
                place.fail(u"%1 is no number"_s.arg(name));
            term.value = value.as<Number>()->units;
            term.decimals = value.as<Number>()->decimals;
        }
        formula.decimals = std::max(formula.decimals, term.decimals);
        formula.terms.push_back(term);
        if (words.isEmpty() || (words.first() != u"+" && words.first() != u"-"))
            return formula;
    }
}

} // namespace reports::engine
