#include "apps/galvina/settings/histories.h"

#include "apps/galvina/settings/store.h"
#include "platform/text/literals.h"

namespace galvina {

namespace {

const QString section = u"TEXT_LIST"_s;
constexpr int storedValues = 50;

} // namespace

void QL_AddLine(const QString& text, QStringList& list, int most)
{
    QString line = text;
    while (!line.isEmpty() && line.back() <= u' ')
        line.chop(1);
    while (!line.isEmpty() && line.front() <= u' ')
        line.remove(0, 1);
    if (line.isEmpty())
        return;
    list.removeAll(line);
    list.prepend(line);
    if (most > 0 && list.size() > most)
        list.resize(most);
}

QStringList ValueHistories::values(const QString& field)
{
    if (!lists_.contains(field))
        lists_.insert(field, store_.Load_Component(section, field));
    return lists_.value(field);
}

void ValueHistories::Combo_Remembertext(const QString& field, const QString& text)
{
    QStringList list = values(field);
    QL_AddLine(text, list, 0);
    replace(field, list);
}

void ValueHistories::replace(const QString& field, const QStringList& values)
{
    if (values == this->values(field))
        return;
    lists_.insert(field, values);
    changed_.insert(field);
}

bool ValueHistories::Combo_Save()
{
    if (changed_.isEmpty())
        return true;
    const bool saved = store_.together([this] {
        for (const QString& field : std::as_const(changed_))
            store_.Save_Component(section, field, lists_.value(field), storedValues);
    });
    if (saved)
        changed_.clear();
    return saved;
}

} // namespace galvina
