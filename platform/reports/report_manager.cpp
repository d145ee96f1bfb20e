#include "platform/reports/report_manager.h"

#include "platform/boxes/boxes.h"

#include <cerrno>

namespace reports {

frReportManager::frReportManager(Host& host, const QString& library) : frSystHandle(host)
{
    Init(library);
}

frReportManager& frReportManager::Init(const QString& library)
{
    errno = 0;
    if (!frSystHandle.load(library)) {
        const int error = errno;
        const QStringList lines{u"Nema report fajla: "_s + library, QString(42, u'-'),
                                u"Broj: %1"_s.arg(error),           u"Proc: frReportManager:Init"_s,
                                u"Line: %1"_s.arg(__LINE__),        u"  "_s};
        boxes::confirmation(lines.join(u'\r'), u"GREŠKA u Report Manageru"_s, true);
        return *this;
    }
    tell("InitSyst");
    PrintOptions.emplace(frSystHandle);
    PreviewOptions.emplace(frSystHandle);
    EngineOptions.emplace(frSystHandle);
    ReportOptions.emplace(frSystHandle);
    return *this;
}

frReportManager& frReportManager::DestroyFR()
{
    PrintOptions.reset();
    PreviewOptions.reset();
    EngineOptions.reset();
    ReportOptions.reset();
    tell("CloseSyst");
    frSystHandle.release();
    return *this;
}

void frReportManager::FrNotifyError(std::exception_ptr error)
{
    tell("FrNotifyError");
    bSaveError(error);
}

bool frReportManager::SetVisualActions(int action, Switch on, In paramB, In paramA)
{
    return ask("SetVisualActions", {action, sent(on)},
               action == 3 ? NamedValues{.tmp_ParamA = paramA, .tmp_ParamB = paramB} : NamedValues{});
}

frReportManager& frReportManager::AddFunction(In head, const QString& category, const QString& description)
{
    return tell("AddFunction", {head, category, description});
}

bool frReportManager::SetWorkArea(const QString& alias, int number, Switch on, In parameters)
{
    return ask("SetWorkArea", {alias, number, sent(on), sent(!parameters.isAbsent())}, {.tmp_Params = parameters});
}

bool frReportManager::SetUserDataSet(In name, In fields, Value::List parameters)
{
    parameters.resize(5);
    return ask("SetUserDataSet", {name, fields}, {.tmp_Params = parameters});
}

bool frReportManager::ask(const char* entry, Value::List arguments, NamedValues named)
{
    return frSystHandle(entry, std::move(arguments), std::move(named)).isDone();
}

frReportManager& frReportManager::tell(const char* entry, Value::List arguments, NamedValues named)
{
    ask(entry, std::move(arguments), std::move(named));
    return *this;
}

Value frReportManager::get(const char* entry, Value::List arguments)
{
    return frSystHandle(entry, std::move(arguments)).named.tmp_RetVal;
}

bool frReportManager::guarded(const char* entry, Value::List arguments)
{
    try {
        return ask(entry, std::move(arguments));
    } catch (...) {
        FrNotifyError(std::current_exception());
        return false;
    }
}

frReportManager& frReportManager::show(const char* entry, Value::List arguments)
{
    guarded(entry, std::move(arguments));
    return *this;
}

} // namespace reports
