// What the main window browses: the folder, with or without its subfolders, and the view of the folder panel.
#pragma once

#include <QStringList>

#include <functional>

namespace galvina {

class TForm_main;

enum class ScanView {
    Folders,   // the folder as it is
    Files,     // every image of the folder and its subfolders, flat
    Structure, // a tree built from ScanMask
    Calendar
};

struct TScanInfo {
    ScanView ScanMode = ScanView::Folders;
    QString ScanMask;
    QString ScanFolder;
    bool FilesScanned = false;  // Files() holds all images of the folder
    bool CatalogFilled = false; // the catalog holds all of Files(); set by whoever fills it, cleared here
};

class FolderScan {
public:
    explicit FolderScan(TForm_main& window) : window_(window) {}

    TScanInfo& info() { return info_; }
    const QString& GetFolder_Browise() const { return info_.ScanFolder; }

    void SetFolder_Browise(const QString& folder); // one that does not exist is reported in a box
    void Refresh_Tree();                           // after files have got other names or places
    void showFolders(bool withSubfolders);
    void showTree(ScanView view, const QString& mask);
    void Scanner_Start();

    void showFound(const QStringList& paths); // in place of the folder's files, until the next scan
    bool showsFound() const { return showsFound_; }

    void forgetFiles(); // files or their tags have changed: the next tree reads them again

    // The images of the folder, with those of its subfolders if "Scan Subfolders" is on. Gathered when first needed;
    // after Stop they are only a part, and FilesScanned stays false.
    const QStringList& Files();

    std::function<void(ScanView view, const QString& mask)> buildTree;

private:
    void selectTab(ScanView view);

    TForm_main& window_;
    TScanInfo info_;
    QStringList files_;
    bool showsFound_ = false;
};

} // namespace galvina
