#include "testing/print_queue.h"

#include "platform/text/literals.h"

#include <filesystem>

namespace {

const QString socketName = u"socket"_s, paper = u"paper"_s;

constexpr char settings[] = R"(Listen %1/socket
Browsing No
<Policy default>
<Limit All>
</Limit>
</Policy>
)";

constexpr char places[] = R"(ServerRoot %1
CacheDir %1/cache
RequestRoot %1/jobs
StateDir %1/state
TempDir %1
AccessLog %1/access.log
ErrorLog %1/error.log
PageLog %1/page.log
FileDevice Yes
)";

constexpr char queues[] = R"(<DefaultPrinter Inkjet>
DeviceURI file:%1/paper
State Idle
Accepting Yes
</DefaultPrinter>
)";

constexpr char inkjet[] = R"ppd(*PPD-Adobe: "4.3"
*FormatVersion: "4.3"
*FileVersion: "1.0"
*LanguageVersion: English
*LanguageEncoding: ISOLatin1
*PCFileName: "INKJET.PPD"
*Manufacturer: "Nobody"
*Product: "(Inkjet)"
*ModelName: "Inkjet"
*ShortNickName: "Inkjet"
*NickName: "Inkjet"
*PSVersion: "(3010.000) 0"
*LanguageLevel: "3"
*ColorDevice: True
*DefaultColorSpace: RGB
*TTRasterizer: Type42
*cupsFilter: "application/postscript 0 gziptoany"
*cupsFilter: "application/pdf 0 gziptoany"
*OpenUI *PageSize/Media Size: PickOne
*OrderDependency: 10 AnySetup *PageSize
*DefaultPageSize: A4
*PageSize A4/A4: "<</PageSize[595 842]>>setpagedevice"
*CloseUI: *PageSize
*OpenUI *PageRegion: PickOne
*OrderDependency: 10 AnySetup *PageRegion
*DefaultPageRegion: A4
*PageRegion A4/A4: "<</PageSize[595 842]>>setpagedevice"
*CloseUI: *PageRegion
*DefaultImageableArea: A4
*ImageableArea A4/A4: "18 36 577 824"
*DefaultPaperDimension: A4
*PaperDimension A4/A4: "595 842"
)ppd";

} // namespace

PrintQueue::PrintQueue()
{
    // As root the server works as another user.
    std::filesystem::permissions(folder_.path().toStdU16String(), std::filesystem::perms::others_exec,
                                 std::filesystem::perm_options::add);
    const auto writeFile = [this](const QString& name, const char* content) {
        folder_.write(name, QByteArray(content).replace("%1", folder_.path().toUtf8()));
    };
    writeFile(u"cupsd.conf"_s, settings);
    writeFile(u"cups-files.conf"_s, places);
    writeFile(u"printers.conf"_s, queues);
    writeFile(u"ppd/Inkjet.ppd"_s, inkjet);
    server_.start(u"/usr/sbin/cupsd"_s,
                  {u"-f"_s, u"-c"_s, folder_ / u"cupsd.conf"_s, u"-s"_s, folder_ / u"cups-files.conf"_s});
    EXPECT_TRUE(server_.waitForStarted());
    EXPECT_TRUE(waitUntil([this] { return folder_.has(socketName) || server_.waitForFinished(0); }));
    EXPECT_EQ(server_.state(), QProcess::Running) << server_.readAllStandardError().constData();
}

PrintQueue::~PrintQueue()
{
    server_.terminate();
    server_.waitForFinished();
}

void PrintQueue::offerTo(Desktop& desktop) const
{
    desktop.setVariable(u"CUPS_SERVER"_s, folder_ / socketName);
    desktop.setVariable(u"CUPS_SERVERROOT"_s, folder_.path()); // where its clients find what the printer can do
}

QString PrintQueue::printed() const
{
    const QString pdf = folder_ / u"paper.pdf"_s;
    EXPECT_TRUE(waitUntil([this] { return folder_.read(paper).trimmed().endsWith("%%EOF"); }));
    QProcess convert; // from PostScript too, which the printers of Windows get
    convert.start(u"gs"_s,
                  {u"-q"_s, u"-dBATCH"_s, u"-dNOPAUSE"_s, u"-sDEVICE=pdfwrite"_s, u"-o"_s, pdf, folder_ / paper});
    EXPECT_TRUE(endsWell(convert));
    return pdf;
}
