// The library file KALDERIX9: the entries of the report engine, and what it keeps between them.
#include "platform/reports/engine/document.h"
#include "platform/reports/entries.h"
#include "platform/text/literals.h"

#include <QFileInfo>

#include <algorithm>

namespace reports::engine {
namespace {

const QString newTemplate = uR"(<report paper="across">
  <start><h2>Title</h2></start>
  <footer>{{today}}  Page {{page}} of {{pages}}</footer>
  <column head="No.">{{row}}</column>
</report>
)"_s;

// Every entry either does its work or throws a Failure, whose reason GetErrors then tells.
class Engine : public EngineState {
public:
    bool InitSyst(Call&)
    {
        *this = Engine();
        return true;
    }
    bool CloseSyst(Call& call) { return InitSyst(call); }

    bool FrNotifyError(Call&)
    {
        pages_.reset();
        return true;
    }

    bool GetErrors(Call& call)
    {
        call.named.tmp_RetVal = errorBefore_;
        error_ = errorBefore_;
        return true;
    }

    // Lines of key=text. The file is optional.
    bool LoadLangRes(Call& call)
    {
        captions_ = {};
        const std::optional<QByteArray> content = call.host.readWhole(call.argument(0).text());
        for (const QString& line : QString::fromUtf8(content.value_or(QByteArray())).split(u'\n')) {
            if (const qsizetype sign = line.indexOf(u'='); sign > 0)
                captions_.texts[line.first(sign).trimmed()] = line.sliced(sign + 1).trimmed();
        }
        return content.has_value();
    }

    // A report has one table: the one that was named last.
    bool SetWorkArea(Call& call)
    {
        const Value area = call.argument(1);
        Rows* const rows = area.as<Number>() ? call.host.workArea(area.as<Number>()->units) : nullptr;
        if (!rows)
            throw Failure(u"no such work area"_s);
        pages_.reset();
        rows_ = rows;
        alias_ = call.argument(0).text();
        return true;
    }

    bool RemoveDataSet(Call& call)
    {
        return rows_ && alias_.compare(call.argument(0).text(), Qt::CaseInsensitive) == 0 && ClearDataSets(call);
    }

    bool ClearDataSets(Call&)
    {
        pages_.reset(); // they read the rows
        rows_ = nullptr;
        return true;
    }

    bool LoadFromFile(Call& call)
    {
        Clear(call);
        file_ = call.argument(0).text();
        load(call.host);
        return true;
    }

    bool Clear(Call&)
    {
        pages_.reset();
        markup_.reset();
        file_.clear();
        return true;
    }

    bool PrepareReport(Call& call)
    {
        pages_.reset();
        if (!markup_)
            throw Failure(u"no template is loaded"_s);
        pages_ = layOut(*markup_, call.host);
        return true;
    }

    bool ShowReport(Call& call) { return PrepareReport(call) && ShowPreparedReport(call); }

    bool ShowPreparedReport(Call& call)
    {
        call.host.preview(prepared(), captions_);
        return true;
    }

    bool Print(Call& call) { return call.host.print(prepared(), error_); }

    // The argument is the PDF file to write.
    bool DoExport(Call& call)
    {
        if (!pages_)
            PrepareReport(call);
        return call.host.writePdf(*pages_, call.argument(0).text(), error_);
    }

    bool DesignReport(Call& call)
    {
        if (file_.isEmpty())
            throw Failure(u"no template is named"_s);
        QString reason;
        const std::optional<QByteArray> content = call.host.readWhole(file_, &reason);
        if (!content && QFileInfo::exists(call.host.native(file_)))
            throw Failure(reason); // a new template would be saved over it
        const auto tryText = [&](const QString& text, QString& error) -> std::unique_ptr<Pages> {
            try {
                return layOut(markupOf(text.toUtf8(), call.host), call.host);
            } catch (const Failure& failure) {
                error = QString::fromUtf8(failure.what());
                return nullptr;
            }
        };
        call.host.design({file_, content ? QString::fromUtf8(*content) : newTemplate, tryText}, captions_);
        pages_.reset();
        markup_.reset();
        try {
            load(call.host);
        } catch (const Failure&) { // the designer has shown it
        }
        return true;
    }

    // The engine's own values come before those of the program. AddVariable names a category first, which means
    // nothing here.
    bool AddVariable(Call& call) { return set(call.argument(1), call); }
    bool SetVariable(Call& call) { return set(call.argument(0), call); }
    bool DeletVariable(Call& call) { return variables_.erase(call.argument(0).text()) > 0; }

    bool GetVariable(Call& call)
    {
        call.named.tmp_RetVal = value(call.argument(0).text(), call.host);
        return !call.named.tmp_RetVal.isAbsent();
    }

    static int run(Call& call, const std::function<bool(Engine&, Call&)>& entry)
    {
        if (!call.state)
            call.state = std::make_unique<Engine>();
        Engine& engine = static_cast<Engine&>(*call.state);
        engine.errorBefore_ = std::exchange(engine.error_, {});
        try {
            return entry(engine, call);
        } catch (const Failure& failure) {
            engine.error_ = QString::fromUtf8(failure.what());
            return 0;
        }
    }

private:
    bool set(const Value& name, const Call& call)
    {
        variables_[name.text()] = call.named.tmp_Param;
        return true;
    }

    Value value(const QString& name, Host& host) const
    {
        if (const auto own = variables_.find(name); own != variables_.end())
            return own->second;
        return name.toLower() == u"today" ? host.now().date() : host.value(name);
    }

    Element markupOf(const QByteArray& content, Host& host) const
    {
        const qsizetype name = std::max(file_.lastIndexOf(u'\\'), file_.lastIndexOf(u'/')) + 1;
        return readMarkup(file_.sliced(name), content,
                          [&](const QString& part) { return host.readWhole(file_.first(name) + part); });
    }

    Template compiled(const Element& markup, Host& host) const
    {
        if (!rows_)
            throw Failure(u"no work area is set"_s);
        return compile(
            markup, *rows_, [&](const QString& name) { return value(name, host); }, host);
    }

    void load(Host& host)
    {
        QString reason;
        const std::optional<QByteArray> content = host.readWhole(file_, &reason);
        if (!content)
            throw Failure(reason);
        Element markup = markupOf(*content, host);
        if (rows_)
            compiled(markup, host); // an unknown field is a fault of the template, and is reported now
        markup_ = std::move(markup);
    }

    std::unique_ptr<Pages> layOut(const Element& markup, Host& host) const
    {
        Template report = compiled(markup, host);
        std::unique_ptr<Pages> pages;
        host.wait([&](const Host::Step& step) {
            pages = std::make_unique<Document>(std::move(report), *rows_, captions_, step);
        });
        return pages;
    }

    const Pages& prepared() const
    {
        if (!pages_)
            throw Failure(u"no report is prepared"_s);
        return *pages_;
    }

    Rows* rows_ = nullptr;
    QString alias_;
    QString file_;
    std::optional<Element> markup_;
    Values variables_;
    Captions captions_;
    std::unique_ptr<Pages> pages_;
    QString error_; // of the last call
    QString errorBefore_;
};

int unsupported(Call& call, const char* entry)
{
    return Engine::run(
        call, [entry](Engine&, Call&) -> bool { throw Failure(QString::fromLatin1(entry) + u": not supported"_s); });
}

} // namespace

#define WORKING(NAME)                                                                                                  \
    extern "C" Q_DECL_EXPORT int NAME(Call& call)                                                                      \
    {                                                                                                                  \
        return Engine::run(call, &Engine::NAME);                                                                       \
    }
#define UNSUPPORTED(NAME)                                                                                              \
    extern "C" Q_DECL_EXPORT int NAME(Call& call)                                                                      \
    {                                                                                                                  \
        return unsupported(call, #NAME);                                                                               \
    }
WORKING_REPORT_ENTRIES(WORKING)
UNSUPPORTED_REPORT_ENTRIES(UNSUPPORTED)

} // namespace reports::engine
