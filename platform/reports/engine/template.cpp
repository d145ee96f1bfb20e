#include "platform/reports/engine/template.h"

#include "platform/text/literals.h"

#include <QRegularExpression>

#include <algorithm>

namespace reports::engine {
namespace {

// A misspelt attribute would otherwise leave a sum out without a word.
void allowOnly(const Element& element, const QStringList& attributes)
{
    for (const auto& [name, value] : element.attributes) {
        if (!attributes.contains(name))
            element.fail(u"<%1> has no attribute %2"_s.arg(element.name, name));
    }
}

// Whether an attribute that may be left out has the one value that it can have.
bool says(const Element& element, const QString& attribute, const QString& value, const QString& usual = {})
{
    const QString given = element.attribute(attribute).toLower();
    if (!given.isEmpty() && given != value && given != usual)
        element.fail(u"%1=\"%2\" is not known"_s.arg(attribute, given));
    return given == value;
}

class Compiler {
public:
    Compiler(const Rows& rows, const PhraseReader::Lookup& values, const Host& host)
        : reader_(rows, values), host_(host)
    {
    }

    Template compile(const Element& report)
    {
        allowOnly(report, {u"paper"_s, u"title"_s});
        result_.across = says(report, u"paper"_s, u"across"_s, u"upright"_s);
        const QString title = report.attribute(u"title"_s);
        result_.title = reader_.read(title.isEmpty() ? report.file.section(u'.', 0, 0) : title, Use::Group, report);
        for (const Element& child : report.children)
            add(child);
        if (result_.columns.empty())
            report.fail(u"the report has no <column>"_s);
        if (result_.groupEnd && result_.groupings.empty())
            report.fail(u"<end for=\"group\"> without a <group>"_s);
        if (result_.groupStart && (result_.groupings.empty() || !result_.groupings.front().newPage))
            report.fail(u"<start for=\"group\"> without a <group page=\"new\">"_s);
        result_.summedFields = reader_.summedFields();
        return std::move(result_);
    }

private:
    void add(const Element& element)
    {
        if (element.isText()) {
            if (!element.text.trimmed().isEmpty())
                element.fail(u"text outside of an element"_s);
        } else if (element.name == u"column") {
            addColumn(element);
        } else if (element.name == u"group") {
            addGrouping(element);
        } else if (element.name == u"header" || element.name == u"footer") {
            allowOnly(element, {});
            (element.name == u"header" ? result_.header : result_.footer) = content(element, Use::Page);
        } else if (element.name == u"start" || element.name == u"end") {
            allowOnly(element, {u"for"_s});
            const bool ofGroup = says(element, u"for"_s, u"group"_s, u"report"_s);
            if (element.name == u"start")
                addHtml(element, ofGroup ? result_.groupStart : result_.start);
            else
                addHtml(element, ofGroup ? result_.groupEnd : result_.end);
        } else {
            element.fail(u"unknown element <%1>"_s.arg(element.name));
        }
    }

    void addColumn(const Element& element)
    {
        allowOnly(element, {u"head"_s, u"over"_s, u"total"_s});
        const QString over = element.attribute(u"over"_s);
        Column column{.over = caption(element, u"over"_s),
                      .head = caption(element, u"head"_s),
                      .cell = content(element, Use::Cell),
                      .total = element.attribute(u"total"_s) == u"sum" ? content(element, Use::CellSum)
                                                                       : caption(element, u"total"_s),
                      .overAsBefore = !over.isEmpty() && over == lastOver_};
        column.right =
            std::ranges::any_of(column.cell, &Phrase::isNumber)
            && std::ranges::all_of(column.cell, [](auto& line) { return line.isNumber() || line.pieces.empty(); });
        lastOver_ = over;
        result_.columns.push_back(std::move(column));
    }

    void addGrouping(const Element& element)
    {
        allowOnly(element, {u"by"_s, u"page"_s});
        Grouping grouping{{}, content(element, Use::Group), says(element, u"page"_s, u"new"_s)};
        for (const QString& name : element.attribute(u"by"_s).split(u' ', Qt::SkipEmptyParts))
            grouping.by.push_back(reader_.field(name, element));
        if (grouping.by.empty())
            element.fail(u"<group> needs by=\"FIELD_\""_s);
        result_.groupings.push_back(std::move(grouping));
    }

    // Lines break at ";", as in all captions of the suite.
    Lines caption(const Element& element, const QString& attribute)
    {
        const QString text = element.attribute(attribute);
        return text.isEmpty() ? Lines() : lines(text.split(u';'), Use::Group, element);
    }

    Lines content(const Element& element, Use use)
    {
        static const QRegularExpression lineEnd(uR"(\s*[\n\t]\s*)"_s);
        QStringList texts{QString()};
        for (const Element& child : element.children) {
            if (child.isText())
                texts.last() += child.text;
            else if (child.name == u"br")
                texts.append(QString());
            else
                child.fail(u"<%1> holds only text and <br/>"_s.arg(element.name));
        }
        texts.replaceInStrings(lineEnd, u" "_s);
        return texts.size() == 1 && texts.first().trimmed().isEmpty() ? Lines() : lines(texts, use, element);
    }

    Lines lines(const QStringList& texts, Use use, const Element& place)
    {
        Lines lines;
        for (const QString& text : texts)
            lines.push_back(reader_.read(text.trimmed(), use, place));
        return lines;
    }

    void addHtml(const Element& element, std::optional<Phrase>& html)
    {
        if (!html)
            html.emplace();
        for (const Element& child : element.children)
            addTag(child, *html);
    }

    // Only the text between the tags is filled, so no value ever becomes part of an attribute.
    void addTag(const Element& element, Phrase& html)
    {
        static const QStringList known =
            u"h1 h2 h3 h4 p div span center font b i u small big sub sup br hr table tr td th ul ol li"_s.split(u' ');
        const auto markup = [&](const QString& text) { html.pieces.push_back({Piece::Literal, text}); };
        if (element.isText()) {
            const Phrase text = reader_.read(element.text.toHtmlEscaped(), Use::Group, element);
            html.pieces.insert(html.pieces.end(), text.pieces.begin(), text.pieces.end());
            return;
        }
        if (element.name == u"img")
            return markup(pictureTag(element));
        if (!known.contains(element.name))
            element.fail(u"unknown element <%1>"_s.arg(element.name));
        QString tag = u'<' + element.name;
        for (const auto& [name, value] : element.attributes)
            tag += u" %1=\"%2\""_s.arg(name, value.toHtmlEscaped());
        if (element.name == u"br" || element.name == u"hr")
            return markup(tag + u"/>"_s);
        markup(tag + u'>');
        for (const Element& child : element.children)
            addTag(child, html);
        markup(u"</%1>"_s.arg(element.name));
    }

    // The picture keeps its proportions within the width and height that are given.
    QString pictureTag(const Element& element)
    {
        allowOnly(element, {u"src"_s, u"width"_s, u"height"_s});
        const QString name = element.attribute(u"src"_s).toLower();
        if (name != u"logo" && name != u"signature")
            element.fail(u"the only pictures are logo and signature"_s);
        const QImage picture = host_.picture(name);
        if (picture.isNull())
            return {};
        const auto most = [&](const QString& attribute, int usual) {
            const int given = element.attribute(attribute).toInt();
            return given > 0 ? std::min(given, 3000) : usual;
        };
        const QSize size = picture.size().scaled(most(u"width"_s, 600), most(u"height"_s, 200), Qt::KeepAspectRatio);
        result_.pictures[name] = picture;
        return uR"(<img src="%1" width="%2" height="%3"/>)"_s.arg(name).arg(size.width()).arg(size.height());
    }

    PhraseReader reader_;
    const Host& host_;
    Template result_;
    QString lastOver_;
};

} // namespace

bool Template::hasTotals() const
{
    return std::ranges::any_of(columns, [](const Column& column) { return !column.total.empty(); });
}

Template compile(const Element& report, const Rows& rows, const PhraseReader::Lookup& values, const Host& host)
{
    return Compiler(rows, values, host).compile(report);
}

} // namespace reports::engine
