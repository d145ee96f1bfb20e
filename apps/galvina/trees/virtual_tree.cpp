#include "apps/galvina/trees/virtual_tree.h"

#include "apps/galvina/catalog/catalog_dates.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/masks/mask.h"
#include "apps/galvina/records/fields.h"

#include <QCollator>

#include <algorithm>

namespace galvina {
namespace {

const QString dateColumn = u"aEXIFDate"_s;
const QString fileColumn = u"aFileName"_s;

// What must be equal in the dates of the photos that these codes file together.
struct DatePart {
    QStringView format;
    std::array<QStringView, 5> codes;
};
constexpr DatePart dateParts[] = {{u"YYYY M D H24 N S", {u"datetime"}},
                                  {u"YYYY M D", {u"date"}},
                                  {u"H24 N S", {u"time"}},
                                  {u"YYYY", {u"year", u"yy", u"yyyy"}},
                                  {u"M", {u"month", u"m", u"mm", u"mmm", u"mmmm"}},
                                  {u"D", {u"day", u"d", u"dd"}},
                                  {u"W", {u"ddd", u"dddd"}},
                                  {u"H24", {u"hour", u"h", u"hh"}},
                                  {u"N", {u"min", u"n", u"nn"}},
                                  {u"S", {u"sec", u"s", u"ss"}}};

struct Level {
    QString mask;
    std::vector<QStringView> fields;
    std::vector<QStringView> dateFormats;
};

Level levelOf(const QString& mask)
{
    Level level{mask, {}, {}};
    for (const TPhotoFields& field : PhotoFields()) {
        const bool isPlain = field.Kind == FieldKind::Text || field.Kind == FieldKind::Number;
        if (field.InCatalog && isPlain && holdsCode(mask, field.TagName))
            level.fields.push_back(field.TagName);
    }
    for (const DatePart& part : dateParts) {
        if (std::ranges::any_of(part.codes, [&](QStringView code) { return !code.isEmpty() && holdsCode(mask, code); }))
            level.dateFormats.push_back(part.format);
    }
    return level;
}

int MyCompare(const QString& one, const QString& other)
{
    static const QCollator alphabet;
    return alphabet.compare(one, other);
}

VirtualNode& SearchInsertNode(VirtualNode& parent, const QString& text, const Condition& condition)
{
    std::unique_ptr<VirtualNode>& node = parent.children[text.toLower()];
    if (!node)
        node = std::make_unique<VirtualNode>(VirtualNode{text, {}, {}});
    if (std::ranges::find(node->condition, condition) == node->condition.end())
        node->condition.push_back(condition);
    return *node;
}

VirtualNode& fileUnder(VirtualNode& parent, const Level& level, const CatalogRow& row, const QDateTime& taken)
{
    QString text = level.mask;
    Condition condition;
    for (const QStringView field : level.fields) {
        const QString column = u'a' + field.toString();
        const QString value = row.text(column);
        text = withCodeReplaced(text, field, value.isEmpty() ? translated(u"Empty"_s) : value);
        condition.push_back({column, {}, value.toLower()});
    }
    for (const QStringView format : level.dateFormats)
        condition.push_back({dateColumn, format, TOSTRING(taken, format)});
    return SearchInsertNode(parent, expandDateCodes(text, taken.date(), taken.time()), condition);
}

} // namespace

std::vector<const VirtualNode*> VirtualNode::sortedChildren() const
{
    std::vector<const VirtualNode*> sorted;
    for (const auto& [key, child] : children)
        sorted.push_back(child.get());
    std::ranges::stable_sort(
        sorted, [](const VirtualNode* a, const VirtualNode* b) { return MyCompare(a->text, b->text) < 0; });
    return sorted;
}

std::optional<VirtualTree> Build_VirtualNodesTree(const Catalog& catalog, const QString& mask,
                                                  const std::function<bool(const QString&)>& goOn)
{
    std::vector<Level> levels;
    for (const QString& part : mask.split(u'\\', Qt::SkipEmptyParts))
        levels.push_back(levelOf(part));

    VirtualTree tree;
    QDateTime taken = fromCatalogDate(0);
    const bool read = catalog.select({}, [&](const CatalogRow& row) {
        if (!goOn(row.text(fileColumn)))
            return false;
        if (const QDateTime date = fromCatalogDate(row.number(dateColumn)); date.isValid())
            taken = date;
        else
            ++tree.badDates;
        VirtualNode* node = &tree.root;
        for (const Level& level : levels)
            node = &fileUnder(*node, level, row, taken);
        return true;
    });
    return read ? std::optional(std::move(tree)) : std::nullopt;
}

std::optional<QStringList> photosOf(const Catalog& catalog, const std::vector<const VirtualNode*>& branch)
{
    Filter filter;
    for (const VirtualNode* node : branch)
        filter.push_back(node->condition);
    QStringList paths;
    const bool read = catalog.select(filter, [&paths](const CatalogRow& row) {
        paths += row.text(fileColumn);
        return true;
    });
    return read ? std::optional(paths) : std::nullopt;
}

} // namespace galvina
