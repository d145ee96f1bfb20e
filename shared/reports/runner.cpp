#include "shared/reports/runner.h"

#include "platform/boxes/boxes.h"
#include "platform/files/originals.h"
#include "platform/files/paths.h"
#include "platform/reports/preview.h"
#include "platform/reports/report_host.h"
#include "platform/reports/report_manager.h"
#include "platform/reports/table_rows.h"
#include "platform/windows/form.h"
#include "shared/settings/reports.h"

namespace reports {
namespace {

QString templatePath(const QString& name)
{
    return files::GDE_EXE() + u"\\REPORT\\"_s + name;
}

bool hasEngine()
{
    const QString engine = files::GDE_EXE() + u"\\KALDERIX9.dll"_s;
    if (files::exists(engine))
        return true;
    boxes::C_GRESKA(engine, u"Nema programa:"_s);
    return false;
}

void refuseTemplate(const QString& name, Named named, const QString& reason = {})
{
    boxes::C_GRESKA((named == Named::ByPath ? templatePath(name) : name) + (reason.isEmpty() ? reason : u'\r' + reason),
                    reason.isEmpty() ? u"Nema report fajla:"_s : u"Greška u obrascu - Fault in the report form:"_s);
}

bool hasTemplate(const QString& name, Named named)
{
    if (files::exists(files::ownOrOriginal(templatePath(name))))
        return true;
    refuseTemplate(name, named);
    return false;
}

bool act(frReportManager& FrPrn, const Report& report, const QString& action)
{
    if (!FrPrn.LoadFromFile(templatePath(report.name)) && action != u"DIZAJN") {
        refuseTemplate(report.name, report.named, FrPrn.GetErrors().text());
        return false;
    }
    if (action == u"PREGLED") {
        FrPrn.ShowReport();
    } else if (action == u"DIZAJN") {
        FrPrn.DesignReport();
    } else if (action != u"STAMPA") {
        boxes::C_GRESKA(u"Programmer"_s, u"Stop"_s);
        return false;
    } else if (FrPrn.PrepareReport()) {
        const bool printed = FrPrn.Print();
        reportNotPrinted(FrPrn.GetErrors().text());
        return printed;
    }
    const QString error = FrPrn.GetErrors().text();
    if (!error.isEmpty())
        boxes::C_GRESKA(report.name + u'\r' + error);
    return error.isEmpty();
}

} // namespace

bool canRun(const QString& templateName)
{
    return hasEngine() && hasTemplate(templateName, Named::ByPath);
}

bool run(const Report& report)
{
    const QString action = report.action.toUpper();
    // The designer can begin a template that is not there yet.
    if (!hasEngine() || (!hasTemplate(report.name, report.named) && action != u"DIZAJN"))
        return false;

    bool done = false;
    windows::guarded([&] {
        TableRows rows(report.table, report.order ? *report.order : report.table.recordOrder());
        ReportHost host(
            rows, report.values,
            {{u"logo"_s, settings::logoFile.toString()}, {u"signature"_s, settings::signatureFile.toString()}});
        frReportManager FrPrn(host, u"KALDERIX9.DLL"_s);
        if (!FrPrn.isOpen())
            return;
        FrPrn.SetVisualActions(2);
        FrPrn.LoadLangRes(files::GDE_EXE() + u"\\croatian.frc"_s);
        FrPrn.SetWorkArea(report.alias, ReportHost::area);
        done = act(FrPrn, report, action);
        FrPrn.ClearDataSets();
    });
    return done;
}

} // namespace reports
