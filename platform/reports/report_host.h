// The program's side of a report: the rows, values and pictures of one run, and where its pages go.
#pragma once

#include "platform/libraries/program_host.h"
#include "platform/reports/call.h"

namespace reports {

// Preview, printer and designer. Tests put another in its place (testing/printed_reports.h).
class Output {
public:
    virtual ~Output() = default;
    virtual void preview(const Pages& pages, const Captions& captions);
    virtual bool print(const Pages& pages, QString& reason);
    virtual void design(const Draft& draft, const Captions& captions);
};

// Puts an output in place for as long as it lives.
class UseOutput {
public:
    explicit UseOutput(Output& output);
    ~UseOutput();
    UseOutput(const UseOutput&) = delete;
    UseOutput& operator=(const UseOutput&) = delete;

private:
    Output* before_;
};

class ReportHost : public libraries::ProgramHost<Host> {
public:
    static constexpr int area = 1; // the number of its one work area

    // Pictures: files by the names that templates use.
    ReportHost(Rows& rows, Values values, std::map<QString, QString> pictures = {});

    Rows* workArea(qint64 number) override { return number == area ? &rows_ : nullptr; }
    Value value(const QString& name) const override;
    QImage picture(const QString& name) const override;
    std::optional<QByteArray> readWhole(const QString& path, QString* reason = nullptr) override;
    void wait(const std::function<void(const Step&)>& work) override;

    void preview(const Pages& pages, const Captions& captions) override;
    bool print(const Pages& pages, QString& reason) override;
    bool writePdf(const Pages& pages, const QString& file, QString& reason) override;
    void design(const Draft& draft, const Captions& captions) override;

private:
    Rows& rows_;
    const Values values_;
    const std::map<QString, QString> pictures_;
};

} // namespace reports
