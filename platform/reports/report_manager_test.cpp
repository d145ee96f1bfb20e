#include "platform/reports/report_manager.h"

#include "platform/libraries/program_host.h"
#include "platform/reports/recording_engine.h"
#include "platform/reports/uncalled.h"

#include <QImage>

#include <gtest/gtest.h>

using namespace reports;

namespace {

QString written(const Value& value)
{
    if (const Value::List* list = value.as<Value::List>()) {
        QStringList parts;
        for (const Value& part : *list)
            parts += written(part);
        return u'(' + parts.join(u',') + u')';
    }
    if (value.as<Number>())
        return QString::number(value.as<Number>()->units);
    return value.isAbsent() ? u"nil"_s : value.as<bool>() ? u"switch"_s : u'\'' + value.text() + u'\'';
}

// Keeps each call as a line: SetProperty('a','b') Param='c'
struct Recorder : libraries::ProgramHost<RecordingHost> {
    int called(const char* entry, Call& call) override
    {
        QString line = QString::fromLatin1(entry) + written(call.arguments);
        const NamedValues& named = call.named;
        for (const auto& [name, value] : {std::pair{u" Param="_s, named.tmp_Param},
                                          {u" Params="_s, named.tmp_Params},
                                          {u" A="_s, named.tmp_ParamA},
                                          {u" B="_s, named.tmp_ParamB},
                                          {u" RetVal="_s, named.tmp_RetVal}})
            line += value.isAbsent() ? QString() : name + written(value);
        calls.push_back(line.toStdString());
        return answer(entry, call);
    }

    Rows* workArea(qint64) override { return nullptr; }
    Value value(const QString&) const override { return {}; }
    QImage picture(const QString&) const override { return {}; }
    void wait(const std::function<void(const Step&)>&) override {}
    void preview(const Pages&, const Captions&) override {}
    bool print(const Pages&, QString&) override { return false; }
    bool writePdf(const Pages&, const QString&, QString&) override { return false; }
    void design(const Draft&, const Captions&) override {}

    std::function<int(const std::string& entry, Call&)> answer = [](const std::string&, Call&) { return 1; };
    std::vector<std::string> calls;
};

struct Bridge : testing::Test {
    Recorder engine;
    frReportManager bridge{engine, QString::fromUtf8(RECORDING_ENGINE_FILE)};
};

} // namespace

#define SENDS(CALL, LINE)                                                                                              \
    engine.calls.clear();                                                                                              \
    CALL;                                                                                                              \
    EXPECT_EQ(engine.calls, std::vector<std::string>{LINE})

TEST_F(Bridge, everyMethodReachesItsEntryWithItsArgumentsInForm)
{
    ASSERT_EQ(engine.calls, std::vector<std::string>{"InitSyst()"});
    const QString a = u"a"_s, b = u"b"_s, c = u"c"_s;
    SENDS(bridge.SetIcon(7), "SetIcon(7)");
    SENDS(bridge.SetTitle(a), "SetTitle('a')");
    SENDS(bridge.SetVisualActions(2, {}, a, b), "SetVisualActions(2,0)");
    SENDS(bridge.SetVisualActions(3, true, a, b), "SetVisualActions(3,1) A='b' B='a'");
    SENDS(bridge.LoadLangRes(a), "LoadLangRes('a')");
    SENDS(bridge.GetProperty(a, b), "GetProperty('a','b')");
    SENDS(bridge.SetProperty(a, b, c), "SetProperty('a','b') Param='c'");
    SENDS(bridge.SetEventHandler(a, b, c), "SetEventHandler('a','b') Param='c'");
    SENDS(bridge.AddFunction(a), "AddFunction('a','','')");
    SENDS(bridge.ShowReport(), "ShowReport(0)");
    SENDS(bridge.ShowPreparedReport(), "ShowPreparedReport()");
    SENDS(bridge.PrepareReport(), "PrepareReport(0)");
    SENDS(bridge.DesignReport(), "DesignReport()");
    SENDS(bridge.LoadFromFile(a), "LoadFromFile('a')");
    SENDS(bridge.SaveToFile(a), "SaveToFile('a')");
    SENDS(bridge.Clear(), "Clear()");
    SENDS(bridge.Print(), "Print(0)");
    SENDS(bridge.Print(true), "Print(1)");
    SENDS(bridge.GetErrors(), "GetErrors()");
    SENDS(bridge.DoExport(a), "DoExport('a')");
    SENDS(bridge.LoadStyleSheet(a), "LoadStyleSheet('a')");
    SENDS(bridge.AddVariable(a, b, c), "AddVariable('a','b') Param='c'");
    SENDS(bridge.SetVariable(a, b), "SetVariable('a') Param='b'");
    SENDS(bridge.GetVariable(a), "GetVariable('a')");
    SENDS(bridge.DeleteVariable(a), "DeletVariable('a')");
    SENDS(bridge.DeleteCategory(a), "DeletCategory('a')");
    SENDS(bridge.SetScriptVar(a, b), "SetScriptVar('a') Param='b'");
    SENDS(bridge.GetScriptVar(a), "GetScriptVar('a')");
    SENDS(bridge.Calc(a), "Calc('a')");
    SENDS(bridge.SetWorkArea(a, 4), "SetWorkArea('a',4,0,0)");
    SENDS(bridge.SetWorkArea(a, 4, true, b), "SetWorkArea('a',4,1,1) Params='b'");
    SENDS(bridge.SetMasterDetail(a, b, c), "SetMasterDetail('a','b') Param='c'");
    SENDS(bridge.SetResyncPair(a, b), "SetResyncPair('a','b')");
    SENDS(bridge.SetUserDataSet(a, b, {c}), "SetUserDataSet('a','b') Params=('c',nil,nil,nil,nil)");
    SENDS(bridge.SetFieldAliases(a, b), "SetFieldAliases('a','b')");
    SENDS(bridge.Resync(a), "Resync('a')");
    SENDS(bridge.ClearMasterDetail(a), "ClearMasterDetail('a')");
    SENDS(bridge.ClearResyncPair(a, b), "ClearResyncPair('a','b')");
    SENDS(bridge.RemoveDataSet(a), "RemoveDataSet('a')");
    SENDS(bridge.ClearDataSets(), "ClearDataSets()");
    SENDS(bridge.SetADOConnectStr(a, b), "SetADOConnectStr('a','b')");
    SENDS(bridge.SetADOConnectPartStr(a, b, c), "SetADOConnectPartStr('a','b','c')");

    frEngineOptions& options = *bridge.EngineOptions;
    SENDS(options.SetConvertNulls(), "SetConvertNulls(1)");
    SENDS(options.SetDoublePass(), "SetDoublePass(0)");
    SENDS(options.SetPrintIfEmpty(), "SetPrintIfEmpty(1)");
    SENDS(options.SetSilentMode(), "SetSilentMode(0)");
    SENDS(options.SetNewSilentMode(), "SetNewSilentMode(nil)");
    SENDS(options.SetMaxMemSize(9), "SetMaxMemSize(9)");
    SENDS(options.SetTempDir(), "SetTempDir('')");
    SENDS(options.SetUseFileCache(), "SetUseFileCache(0)");

    frPrintOptions& print = *bridge.PrintOptions;
    SENDS(print.SetCopies(), "SetCopies(-1)");
    SENDS(print.SetCollate(), "SetCollate(2)");
    SENDS(print.SetCollate(false), "SetCollate(0)");
    SENDS(print.SetPageNumbers(), "SetPageNumbers(0,'') RetVal=''");
    SENDS(print.SetPrinter(a), "SetPrinter(1,'a') RetVal=''");
    SENDS(print.SetPrintPages(), "SetPrintPages(-1)");
    SENDS(print.SetShowDialog(), "SetShowDialog(2)");
    SENDS(print.SetReverse(), "SetReverse(2)");
    SENDS(print.ClearOptions(), "ClearOptions()");

    frPreviewOptions& preview = *bridge.PreviewOptions;
    SENDS(preview.SetAllowEdit(), "SetAllowEdit(1)");
    SENDS(preview.SetButtons(), "SetButtons(0)");
    SENDS(preview.SetDoubleBuffered(), "SetDoubleBuffered(1)");
    SENDS(preview.SetMaximized(), "SetMaximized(1)");
    SENDS(preview.SetBounds(1, 2, 3), "SetBounds(1,2,3,nil)");
    SENDS(preview.SetOutlineVisible(), "SetOutlineVisible(0)");
    SENDS(preview.SetOutlineExpand(), "SetOutlineExpand(1)");
    SENDS(preview.SetOutlineWidth(), "SetOutlineWidth(120)");
    SENDS(preview.SetShowCaptions(), "SetShowCaptions(0)");
    SENDS(preview.SetZoom(), "SetZoom(0)");
    SENDS(preview.SetZoom(2), "SetZoom(2) Param=2");
    SENDS(preview.SetZoomMode(), "SetZoomMode(-1)");

    frReportOptions& report = *bridge.ReportOptions;
    SENDS(report.SetAuthor(), "SetAuthor('')");
    SENDS(report.SetCompressed(), "SetCompressed(-1)");
    SENDS(report.SetCreateDate(a), "SetCreateDate('a')");
    SENDS(report.SetLastChange(a), "SetLastChange('a')");
    SENDS(report.SetDescription(a), "SetDescription('a')");
    SENDS(report.SetInitString(a), "SetInitString('a')");
    SENDS(report.SetName(a), "SetName('a')");
    SENDS(report.SetPassword(a), "SetPassword('a')");
    Value::List version{1, 2};
    SENDS(report.SetVersion(version), "SetVersion() Param=(1,2,nil,nil)");
    EXPECT_EQ(version.size(), 4u);
    SENDS(report.SetVersion({1, 2, 3, 4, 5}), "SetVersion() Param=(1,2,3,4,5)");

    SENDS(bridge.DestroyFR(), "CloseSyst()");
    EXPECT_FALSE(bridge.isOpen() || bridge.PrintOptions);
    EXPECT_THROW(bridge.Clear(), std::runtime_error);
}

TEST_F(Bridge, onlyOneMeansDoneAndQueriesAnswerByName)
{
    EXPECT_TRUE(bridge.LoadFromFile(u"a"_s));
    EXPECT_TRUE(bridge.GetVariable(u"a"_s).isAbsent());
    engine.answer = [](const std::string&, Call& call) {
        call.named.tmp_RetVal = u"answer"_s;
        call.named.tmp_Param = 5;
        return 2;
    };
    EXPECT_FALSE(bridge.LoadFromFile(u"a"_s));
    EXPECT_FALSE(bridge.PrintOptions->SetCollate());
    EXPECT_EQ(bridge.PrintOptions->SetCopies(), 2);
    EXPECT_EQ(bridge.GetVariable(u"a"_s).text(), u"answer"_s);
    EXPECT_EQ(bridge.ReportOptions->SetAuthor().text(), u"answer"_s);
    EXPECT_TRUE(bridge.PreviewOptions->SetZoom() == Value(5));
}

TEST_F(Bridge, anErrorWhilePagesAreMadeIsReportedToTheEngineAndThenGoesOn)
{
    engine.answer = [](const std::string& entry, Call&) {
        return entry == "FrNotifyError" ? 1 : throw std::range_error("disk");
    };
    engine.calls.clear();
    EXPECT_THROW(bridge.ShowReport(), std::range_error);
    EXPECT_THROW(bridge.LoadFromFile(u"a"_s), std::range_error);
    EXPECT_EQ(engine.calls, (std::vector<std::string>{"ShowReport(0)", "FrNotifyError()", "LoadFromFile('a')"}));
}

TEST(BridgeFunctions, structureAsText)
{
    using enum tables::FieldType;
    EXPECT_EQ(FNDBSTRUCT(tables::Structure({{"A", Text, 10, 0, 0}, {"B", Number, 12, 2, 0}})), u"A,C,10,0;B,N,12,2;"_s);
}
