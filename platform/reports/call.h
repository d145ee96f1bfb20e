// All that a program and the report engine KALDERIX9 know of each other. The engine is a library with a copy of its own
// of everything that it links, so rows, values, files and windows reach it only through the host.
#pragma once

#include "platform/libraries/host.h"
#include "platform/reports/value.h"

#include <QSize>

#include <functional>
#include <memory>
#include <optional>

class QImage;
class QPainter;

namespace reports {

// The rows of a report in their order. They are read again for every page, so they must not change meanwhile.
class Rows {
public:
    struct Field {
        enum Kind { Text, Number, Date };
        int index = 0;
        Kind kind = Text;
        int decimals = 0;
    };

    virtual ~Rows() = default;
    virtual qint64 count() const = 0;
    virtual std::optional<Field> field(const QString& name) const = 0;

    virtual void go(qint64 row) = 0; // from 0; beyond the last row every field is blank
    virtual QString text(int field) const = 0;
    virtual qint64 number(int field) const = 0; // in units of its last decimal
    virtual QDate date(int field) const = 0;
};

// A report that is laid out. One unit is 0.1 mm; whoever shows or prints a page scales the painter.
class Pages {
public:
    virtual ~Pages() = default;
    virtual QString title() const = 0;
    virtual QSize paper() const = 0;
    virtual int count() const = 0;                             // at least 1
    virtual void paint(QPainter& painter, int page) const = 0; // from 0; throws when the rows cannot be read
};

// Texts of the preview and of the engine that a language file replaces, by key.
struct Captions {
    std::map<QString, QString, WithoutCase> texts;

    QString operator()(const QString& key, const QString& usual) const
    {
        const auto found = texts.find(key);
        return found == texts.end() ? usual : found->second;
    }
};

// A template while it is being written.
struct Draft {
    QString file;
    QString text;
    std::function<std::unique_ptr<Pages>(const QString& text, QString& error)> layOut; // nullptr = see the error
};

class Host : public libraries::Host {
public:
    using Step = std::function<void()>;

    virtual Rows* workArea(qint64 number) = 0;                           // nullptr = no such one
    virtual Value value(const QString& name) const = 0;                  // absent = not set
    virtual QImage picture(const QString& name) const = 0;               // "logo" or "signature"; null = not installed
    virtual void wait(const std::function<void(const Step&)>& work) = 0; // long work, which calls the step often

    // Each returns when it is done with the pages. False without a reason = the user did not want to.
    virtual void preview(const Pages& pages, const Captions& captions) = 0;
    virtual bool print(const Pages& pages, QString& reason) = 0;
    virtual bool writePdf(const Pages& pages, const QString& file, QString& reason) = 0;
    virtual void design(const Draft& draft, const Captions& captions) = 0;
};

// What the engine keeps from one call to the next; the caller only holds it.
class EngineState {
public:
    virtual ~EngineState() = default;
};

// Values that travel beside the arguments, for one call.
struct NamedValues {
    Value tmp_Param = {};
    Value tmp_Params = {};
    Value tmp_ParamA = {};
    Value tmp_ParamB = {};
    Value tmp_RetVal = {};
    bool operator==(const NamedValues&) const = default;
};

struct Call {
    Host& host;
    std::unique_ptr<EngineState>& state;
    Value::List arguments;
    NamedValues named;

    Value argument(size_t index) const { return index < arguments.size() ? arguments[index] : Value(); }
};

using Entry = int(Call&); // 1 = done

} // namespace reports
