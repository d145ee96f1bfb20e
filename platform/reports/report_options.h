// The settings of the report engine, by theme. Each goes at once to the entry of its name; nothing is kept here.
// KALDERIX9 supports none of them.
#pragma once

#include "platform/reports/engine_link.h"

namespace reports {

template <class Options>
class OptionsOf {
public:
    explicit OptionsOf(EngineLink& engine) : call(engine) {}

protected:
    Options& tell(const char* entry, Value::List arguments = {})
    {
        call(entry, std::move(arguments));
        return static_cast<Options&>(*this);
    }
    Value askWithText(const char* entry, const QString& text) { return call(entry, {text}).named.tmp_RetVal; }

    EngineLink& call;
};

class frEngineOptions : public OptionsOf<frEngineOptions> {
public:
    using OptionsOf::OptionsOf;

    auto& SetConvertNulls(Switch on = {}) { return tell("SetConvertNulls", {sent(on, 1)}); }
    auto& SetDoublePass(Switch on = {}) { return tell("SetDoublePass", {sent(on)}); }
    auto& SetPrintIfEmpty(Switch on = {}) { return tell("SetPrintIfEmpty", {sent(on, 1)}); }
    auto& SetSilentMode(Switch on = {}) { return tell("SetSilentMode", {sent(on)}); }
    void SetNewSilentMode(const Value& mode = {}) { tell("SetNewSilentMode", {mode}); }
    auto& SetMaxMemSize(const Value& size = {}) { return tell("SetMaxMemSize", {size}); }
    Value SetTempDir(const QString& folder = {}) { return askWithText("SetTempDir", folder); }
    auto& SetUseFileCache(Switch on = {}) { return tell("SetUseFileCache", {sent(on)}); }
};

// Without an argument these only ask.
class frPrintOptions : public OptionsOf<frPrintOptions> {
public:
    using OptionsOf::OptionsOf;

    int SetCopies(int copies = -1) { return call("SetCopies", {copies}).value; }
    bool SetCollate(Switch on = {}) { return call("SetCollate", {sent(on, 2)}).isDone(); }
    Value SetPageNumbers(const std::optional<QString>& pages = {}) { return setOrAsk("SetPageNumbers", pages); }
    Value SetPrinter(const std::optional<QString>& printer = {}) { return setOrAsk("SetPrinter", printer); }
    int SetPrintPages(int which = -1) { return call("SetPrintPages", {which}).value; }
    bool SetShowDialog(Switch on = {}) { return call("SetShowDialog", {sent(on, 2)}).isDone(); }
    bool SetReverse(Switch on = {}) { return call("SetReverse", {sent(on, 2)}).isDone(); }
    auto& ClearOptions() { return tell("ClearOptions"); }

private:
    Value setOrAsk(const char* entry, const std::optional<QString>& text)
    {
        return call(entry, {sent(text.has_value()), text.value_or(QString())}, {.tmp_RetVal = QString()})
            .named.tmp_RetVal;
    }
};

class frPreviewOptions : public OptionsOf<frPreviewOptions> {
public:
    using OptionsOf::OptionsOf;

    auto& SetAllowEdit(Switch on = {}) { return tell("SetAllowEdit", {sent(on, 1)}); }
    auto& SetButtons(int buttons = 0) { return tell("SetButtons", {buttons}); }
    auto& SetDoubleBuffered(Switch on = {}) { return tell("SetDoubleBuffered", {sent(on, 1)}); }
    auto& SetMaximized(Switch on = {}) { return tell("SetMaximized", {sent(on, 1)}); }
    auto& SetBounds(const Value& left = {}, const Value& top = {}, const Value& width = {}, const Value& height = {})
    {
        return tell("SetBounds", {left, top, width, height});
    }
    auto& SetOutlineVisible(Switch on = {}) { return tell("SetOutlineVisible", {sent(on)}); }
    auto& SetOutlineExpand(Switch on = {}) { return tell("SetOutlineExpand", {sent(on, 1)}); }
    auto& SetOutlineWidth(int width = 120) { return tell("SetOutlineWidth", {width}); }
    auto& SetShowCaptions(Switch on = {}) { return tell("SetShowCaptions", {sent(on)}); }
    Value SetZoom(const Value& zoom = {}) { return call("SetZoom", {zoom.orElse(0)}, {zoom}).named.tmp_Param; }
    int SetZoomMode(int mode = -1) { return call("SetZoomMode", {mode}).value; }
};

class frReportOptions : public OptionsOf<frReportOptions> {
public:
    using OptionsOf::OptionsOf;

    Value SetAuthor(const QString& text = {}) { return askWithText("SetAuthor", text); }
    Value SetCompressed(Switch on = {}) { return call("SetCompressed", {sent(on, -1)}).named.tmp_RetVal; }
    Value SetCreateDate(const QString& text = {}) { return askWithText("SetCreateDate", text); }
    Value SetLastChange(const QString& text = {}) { return askWithText("SetLastChange", text); }
    Value SetDescription(const QString& text = {}) { return askWithText("SetDescription", text); }
    Value SetInitString(const QString& text = {}) { return askWithText("SetInitString", text); }
    Value SetName(const QString& text = {}) { return askWithText("SetName", text); }
    Value SetPassword(const QString& text = {}) { return askWithText("SetPassword", text); }

    // The caller's own list is lengthened to four parts.
    Value SetVersion(Value::List& version)
    {
        version.resize(std::max<size_t>(version.size(), 4));
        return call("SetVersion", {}, {version}).named.tmp_Param;
    }
    Value SetVersion(Value::List&& version = {}) { return SetVersion(version); }
};

} // namespace reports
