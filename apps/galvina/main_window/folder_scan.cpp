#include "apps/galvina/main_window/folder_scan.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "apps/galvina/main_window/main_window.h"

#include <QComboBox>
#include <QDir>
#include <QDockWidget>
#include <QTabWidget>

namespace galvina {

namespace {

QString captionOf(const TScanInfo& info)
{
    switch (info.ScanMode) {
    case ScanView::Folders: return translated(u"[Folders]"_s);
    case ScanView::Files: return translated(u"[Files]"_s);
    case ScanView::Calendar: return translated(u"[Calendar]"_s);
    default: return info.ScanMask;
    }
}

} // namespace

void FolderScan::SetFolder_Browise(const QString& folder)
{
    const QFileInfo found(folder);
    const auto canBeRead = [&found](const GoOn&) { return found.isDir() && found.isReadable(); };
    if (!LongJob(u"Scan Files"_s).inBackground(canBeRead)) { // a network may answer slowly
        const QString why = found.isDir() ? translated(u"You may not read the folder %s"_s) : TXT().messFileNotFound;
        return showError(QString(why).replace(u"%s"_s, folder));
    }
    info_.ScanFolder = QDir::cleanPath(folder);
    forgetFiles();
    window_.folders().browseTo(info_.ScanFolder);
    window_.files().showFolder(info_.ScanFolder);
    Scanner_Start();
}

void FolderScan::Refresh_Tree()
{
    window_.folders().refresh();
    forgetFiles();
    Scanner_Start();
    window_.files().sort();
}

void FolderScan::showFolders(bool withSubfolders)
{
    window_.action(act_Subfolders).setChecked(withSubfolders);
    selectTab(ScanView::Folders);
    forgetFiles();
    Scanner_Start();
}

void FolderScan::showTree(ScanView view, const QString& mask)
{
    info_.ScanMode = view;
    info_.ScanMask = mask;
    selectTab(view);
    Scanner_Start();
}

void FolderScan::showFound(const QStringList& paths)
{
    showsFound_ = true;
    window_.files().showFiles(paths);
}

void FolderScan::forgetFiles()
{
    files_.clear();
    info_.FilesScanned = false;
    info_.CatalogFilled = false;
}

const QStringList& FolderScan::Files()
{
    if (info_.FilesScanned || info_.ScanFolder.isEmpty())
        return files_;
    LongJob job(u"Scan Subfolders"_s);
    const bool subfolders = window_.action(act_Subfolders).isChecked();
    files_ = job.inBackground(
        [folder = info_.ScanFolder, subfolders](const GoOn& goOn) { return FindFiles(folder, subfolders, goOn); });
    info_.FilesScanned = !job.wasStopped();
    info_.CatalogFilled = false;
    return files_;
}

void FolderScan::selectTab(ScanView view)
{
    QTabWidget& tabs = *window_.panels().PAGES_TREE;
    const QSignalBlocker quiet(tabs);
    tabs.setCurrentIndex(view == ScanView::Calendar ? 2 : view == ScanView::Structure ? 1 : 0);
}

void FolderScan::Scanner_Start()
{
    if (info_.ScanFolder.isEmpty())
        return;
    showsFound_ = false;
    const bool isTree = info_.ScanMode == ScanView::Structure || info_.ScanMode == ScanView::Calendar;
    if (!isTree || window_.panels().PAGES_TREE->currentIndex() == 0)
        info_.ScanMode = window_.action(act_Subfolders).isChecked() ? ScanView::Files : ScanView::Folders;
    selectTab(info_.ScanMode);
    window_.panels().Bar_Folders->setWindowTitle(captionOf(info_));
    QL_AddLine(QDir::toNativeSeparators(info_.ScanFolder), window_.options().History);
    window_.Init_FormList();

    if (info_.ScanMode == ScanView::Folders) {
        window_.files().showFolder(info_.ScanFolder);
    } else if (info_.ScanMode == ScanView::Files) {
        window_.files().showFiles(Files(), info_.ScanFolder + u"/*"_s);
        const TtxtGLV words;
        window_.showResult(words.txtScanSubfolders, info_.FilesScanned ? words.txtOK : translated(u"stopped"_s));
    } else if (buildTree) {
        buildTree(info_.ScanMode, info_.ScanMask);
    }
}

} // namespace galvina
