// The XML of a template as a tree, with its parts included.
#pragma once

#include <QByteArray>
#include <QString>

#include <functional>
#include <map>
#include <optional>
#include <stdexcept>
#include <vector>

namespace reports::engine {

// What keeps a report from being made and can be reported to the user.
class Failure : public std::runtime_error {
public:
    explicit Failure(const QString& reason) : std::runtime_error(reason.toStdString()) {}
};

struct Element {
    QString name; // in small letters; empty = a piece of text
    QString text;
    std::map<QString, QString> attributes;
    std::vector<Element> children;
    QString file;
    qint64 line = 0;

    bool isText() const { return name.isEmpty(); }
    QString attribute(const QString& key) const;         // missing = empty
    [[noreturn]] void fail(const QString& reason) const; // names file and line
};

using ReadPart = std::function<std::optional<QByteArray>(const QString& bareName)>;

// <include file="x.part" a="..."/> gives way to the content of the <part> in that file, where {{a}} stands for the
// attribute's text.
Element readMarkup(const QString& file, const QByteArray& content, const ReadPart& readPart);

} // namespace reports::engine
