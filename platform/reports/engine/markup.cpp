#include "platform/reports/engine/markup.h"

#include "platform/text/code_page.h"
#include "platform/text/literals.h"

#include <QRegularExpression>
#include <QXmlStreamReader>

#include <algorithm>

namespace reports::engine {
namespace {

using Attributes = std::map<QString, QString>;

// Parts that include each other would otherwise fill the stack or the memory.
constexpr int deepest = 40;
constexpr qsizetype largest = 2'000'000;

// Firms write lines of their own into the forms: "B&B", and saved as editors of Windows do.
QByteArray asMeant(const QByteArray& content)
{
    QString text = QString::fromUtf8(content);
    if (!content.isValidUtf8()) {
        const bool saysItself =
            content.startsWith("<?xml") || content.startsWith("\xFF\xFE") || content.startsWith("\xFE\xFF");
        const auto isLetter = [](QChar c) { return c.unicode() > 127 && c != QChar::ReplacementCharacter; };
        if (saysItself || std::ranges::any_of(text, isLetter)) // or is mixed: the parser says where
            return content;
        text = text::decode(content);
    }
    static const QRegularExpression lone(uR"((?s)<!\[CDATA\[.*?\]\]>(*SKIP)(*FAIL)|&(?!#|[A-Za-z]+;))"_s);
    return text.replace(lone, u"&amp;"_s).toUtf8();
}

class Reader {
public:
    explicit Reader(const ReadPart& readPart) : readPart_(readPart) {}

    Element document(const QString& file, const QByteArray& content, const QString& root, const Attributes& arguments,
                     int depth)
    {
        QXmlStreamReader xml(asMeant(content));
        Element top;
        top.file = file;
        top.line = 1;
        spend(content.size() + 100, top);
        readChildren(xml, top, arguments, depth);
        top.line = xml.lineNumber();
        if (xml.hasError())
            top.fail(xml.errorString());
        if (top.children.size() != 1 || top.children.front().name != root)
            top.fail(u"the file must hold one <%1>"_s.arg(root));
        return std::move(top.children.front());
    }

private:
    void readChildren(QXmlStreamReader& xml, Element& parent, const Attributes& arguments, int depth)
    {
        while (!xml.atEnd()) {
            Element child;
            child.file = parent.file;
            child.line = xml.lineNumber();
            xml.readNext();
            if (xml.isEndElement())
                return;
            if (xml.isDTD())
                child.fail(u"a DOCTYPE is not allowed"_s);
            if (xml.isCharacters()) {
                child.text = withArguments(xml.text().toString(), arguments, child);
                parent.children.push_back(std::move(child));
            } else if (xml.isStartElement()) {
                child.name = xml.name().toString().toLower();
                child.line = xml.lineNumber();
                if (depth > deepest)
                    child.fail(u"nested too deeply"_s);
                for (const QXmlStreamAttribute& attribute : xml.attributes())
                    child.attributes[attribute.name().toString().toLower()] =
                        withArguments(attribute.value().toString(), arguments, child);
                readChildren(xml, child, arguments, depth + 1);
                if (child.name == u"include")
                    include(child, parent, depth + 1);
                else
                    parent.children.push_back(std::move(child));
            }
        }
    }

    void include(const Element& include, Element& parent, int depth)
    {
        static const QRegularExpression bareName(uR"(\A\w[\w.-]*\z)"_s);
        const QString file = include.attribute(u"file"_s);
        if (!bareName.match(file).hasMatch())
            include.fail(u"\"%1\" is not the bare name of a file"_s.arg(file));
        const std::optional<QByteArray> content = readPart_(file);
        if (!content)
            include.fail(u"%1 cannot be read"_s.arg(file));
        Element part = document(file, *content, u"part"_s, include.attributes, depth);
        std::ranges::move(part.children, std::back_inserter(parent.children));
    }

    QString withArguments(const QString& text, const Attributes& arguments, const Element& place)
    {
        static const QRegularExpression name(uR"(\{\{\s*(\w+)\s*\}\})"_s);
        QString result;
        qsizetype done = 0;
        for (const QRegularExpressionMatch& match : name.globalMatch(text)) {
            const auto argument = arguments.find(match.captured(1).toLower());
            if (argument == arguments.end())
                continue;
            spend(argument->second.size(), place);
            result += text.sliced(done, match.capturedStart() - done) + argument->second;
            done = match.capturedEnd();
        }
        return result + text.sliced(done);
    }

    void spend(qsizetype size, const Element& place)
    {
        if ((size_ += size) > largest)
            place.fail(u"the template is too large"_s);
    }

    const ReadPart& readPart_;
    qsizetype size_ = 0;
};

} // namespace

QString Element::attribute(const QString& key) const
{
    const auto found = attributes.find(key);
    return found == attributes.end() ? QString() : found->second;
}

void Element::fail(const QString& reason) const
{
    throw Failure(u"%1, line %2: %3"_s.arg(file, QString::number(line), reason));
}

Element readMarkup(const QString& file, const QByteArray& content, const ReadPart& readPart)
{
    return Reader(readPart).document(file, content, u"report"_s, {}, 0);
}

} // namespace reports::engine
