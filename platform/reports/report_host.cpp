#include "platform/reports/report_host.h"

#include "platform/boxes/boxes.h"
#include "platform/files/originals.h"
#include "platform/reports/paper.h"
#include "platform/reports/preview.h"

#include <QImageReader>

namespace reports {
namespace {

Output screen;
Output* output = &screen;

} // namespace

void Output::preview(const Pages& pages, const Captions& captions)
{
    showPreview(pages, captions);
}

bool Output::print(const Pages& pages, QString& reason)
{
    return printWithDialog(pages, reason);
}

void Output::design(const Draft& draft, const Captions& captions)
{
    showDesigner(draft, captions);
}

UseOutput::UseOutput(Output& other) : before_(std::exchange(output, &other)) {}

UseOutput::~UseOutput()
{
    output = before_;
}

ReportHost::ReportHost(Rows& rows, Values values, std::map<QString, QString> pictures)
    : rows_(rows), values_(std::move(values)), pictures_(std::move(pictures))
{
}

Value ReportHost::value(const QString& name) const
{
    const auto found = values_.find(name);
    return found == values_.end() ? Value() : found->second;
}

QImage ReportHost::picture(const QString& name) const
{
    const auto found = pictures_.find(name);
    if (found == pictures_.end())
        return {};
    QImageReader reader(files::native(found->second));
    reader.setDecideFormatFromContent(true);
    const QImage picture = reader.read();
    // More than a printer can show would only swell every PDF.
    constexpr int largest = 1500;
    return std::max(picture.width(), picture.height()) > largest
               ? picture.scaled(largest, largest, Qt::KeepAspectRatio, Qt::SmoothTransformation)
               : picture;
}

// Templates and their parts: the designer writes what it was given into the user's own file.
std::optional<QByteArray> ReportHost::readWhole(const QString& path, QString* reason)
{
    return files::readWhole(files::ownOrOriginal(path), reason);
}

void ReportHost::wait(const std::function<void(const Step&)>& work)
{
    const boxes::EC_P waiting;
    work([&] { waiting.step(); });
}

void ReportHost::preview(const Pages& pages, const Captions& captions)
{
    output->preview(pages, captions);
}

bool ReportHost::print(const Pages& pages, QString& reason)
{
    return output->print(pages, reason);
}

bool ReportHost::writePdf(const Pages& pages, const QString& file, QString& reason)
{
    return reports::writePdf(pages, files::native(file), reason);
}

void ReportHost::design(const Draft& draft, const Captions& captions)
{
    output->design(draft, captions);
}

} // namespace reports
