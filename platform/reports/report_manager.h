// The bridge to the report engine: each method calls one entry of the library. Reports do not use it themselves; they
// go through shared/reports/runner.h.
#pragma once

#include "platform/reports/report_options.h"
#include "platform/text/literals.h"

#include <exception>

namespace reports {

class frReportManager {
public:
    using In = const Value&;

    // A library that cannot be loaded is reported in a box, and the bridge stays closed.
    explicit frReportManager(Host& host, const QString& library = u"FRsyst.DLL"_s);
    frReportManager(const frReportManager&) = delete;
    frReportManager& operator=(const frReportManager&) = delete;
    bool isOpen() const { return bool(frSystHandle); }

    // Gets what is thrown while a report is laid out, shown or printed, after the engine was told. It throws on.
    std::function<void(std::exception_ptr)> bSaveError = std::rethrow_exception;
    EngineLink frSystHandle;
    std::optional<frPrintOptions> PrintOptions;
    std::optional<frPreviewOptions> PreviewOptions;
    std::optional<frEngineOptions> EngineOptions;
    std::optional<frReportOptions> ReportOptions;

private:
    bool ask(const char* entry, Value::List arguments, NamedValues named = {});
    frReportManager& tell(const char* entry, Value::List arguments = {}, NamedValues named = {});
    Value get(const char* entry, Value::List arguments = {});
    bool guarded(const char* entry, Value::List arguments = {});
    frReportManager& show(const char* entry, Value::List arguments = {});

public:
    frReportManager& Init(const QString& library);
    void FrNotifyError(std::exception_ptr error);
    bool SetIcon(In icon) { return ask("SetIcon", {icon}); }
    bool SetTitle(In title) { return ask("SetTitle", {title}); }
    bool SetVisualActions(int action, Switch on = {}, In paramB = {}, In paramA = {});
    bool LoadLangRes(const QString& file) { return ask("LoadLangRes", {file}); }
    frReportManager& DestroyFR();

    Value GetProperty(In object, In name) { return get("GetProperty", {object, name}); }
    bool SetProperty(In object, In name, In value) { return ask("SetProperty", {object, name}, {value}); }
    bool SetEventHandler(In object, In event, In handler) { return ask("SetEventHandler", {object, event}, {handler}); }
    frReportManager& AddFunction(In head, const QString& category = {}, const QString& description = {});

    auto& ShowReport(In mode = {}) { return show("ShowReport", {mode.orElse(0)}); }
    auto& ShowPreparedReport() { return show("ShowPreparedReport"); }
    bool PrepareReport(In mode = {}) { return guarded("PrepareReport", {mode.orElse(0)}); }
    auto& DesignReport() { return show("DesignReport"); }
    bool LoadFromFile(const QString& file) { return ask("LoadFromFile", {file}); }
    auto& SaveToFile(const QString& file) { return tell("SaveToFile", {file}); }
    auto& Clear() { return tell("Clear"); }
    bool Print(Switch on = {}) { return guarded("Print", {sent(on)}); }
    Value GetErrors() { return get("GetErrors"); } // why the last call failed; an empty text when it did not
    auto& DoExport(In pdfFile) { return tell("DoExport", {pdfFile}); }
    auto& LoadStyleSheet(In sheet) { return tell("LoadStyleSheet", {sheet}); }

    auto& AddVariable(In category, In name, In value) { return tell("AddVariable", {category, name}, {value}); }
    auto& SetVariable(In name, In value) { return tell("SetVariable", {name}, {value}); }
    Value GetVariable(In name) { return get("GetVariable", {name}); }
    auto& DeleteVariable(In name) { return tell("DeletVariable", {name}); }
    auto& DeleteCategory(In category) { return tell("DeletCategory", {category}); }

    auto& SetScriptVar(In name, In value) { return tell("SetScriptVar", {name}, {value}); }
    Value GetScriptVar(In name) { return get("GetScriptVar", {name}); }
    Value Calc(In expression) { return get("Calc", {expression}); }

    bool SetWorkArea(const QString& alias, int number, Switch on = {}, In parameters = {});
    bool SetMasterDetail(In master, In detail, In link) { return ask("SetMasterDetail", {master, detail}, {link}); }
    bool SetResyncPair(In master, In detail) { return ask("SetResyncPair", {master, detail}); }
    bool SetUserDataSet(In name, In fields, Value::List parameters = {});
    bool SetFieldAliases(In dataSet, In aliases) { return ask("SetFieldAliases", {dataSet, aliases}); }
    bool Resync(In dataSet) { return ask("Resync", {dataSet}); }
    auto& ClearMasterDetail(In detail) { return tell("ClearMasterDetail", {detail}); }
    bool ClearResyncPair(In master, In detail) { return ask("ClearResyncPair", {master, detail}); }
    bool RemoveDataSet(In alias) { return ask("RemoveDataSet", {alias}); }
    auto& ClearDataSets() { return tell("ClearDataSets"); }
    bool SetADOConnectStr(In name, In text) { return ask("SetADOConnectStr", {name, text}); }
    bool SetADOConnectPartStr(In name, In part, In text) { return ask("SetADOConnectPartStr", {name, part, text}); }
};

} // namespace reports
