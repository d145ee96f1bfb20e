#include "apps/galvina/trees/tree_pages.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/controls/name_tree.h"
#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "apps/galvina/main_window/main_window.h"
#include "apps/galvina/masks/mask_editor.h"
#include "apps/galvina/trees/virtual_tree.h"
#include "platform/files/paths.h"

#include <QBoxLayout>
#include <QMenu>

namespace galvina {
namespace {

struct CalendarMask {
    const char* caption;
    const char* mask;
};
constexpr CalendarMask calendarMasks[] = {
    {R"(Year - Month \ Day \ Time)", R"(<yyyy> - <mmmm>\<dd> - <dddd>\Hour: <hh>\Time: <hh> : <nn>)"},
    {R"(Year \ Month \ Day \ Time)", R"(<yyyy>\ <mmmm>\<dd> - <dddd>\Hour: <hh>\Time: <hh> : <nn>)"},
    {R"(Month \ Day \ Time)", R"(<mmmm>\<dd> - <dddd>\Hour: <hh>\Time: <hh> : <nn>)"},
    {R"(Day \ Time)", R"(<dd> - <dddd>\Hour: <hh>\Time: <hh> : <nn>\Sec: <ss>)"},
    {R"(Time)", R"(Hour: <hh>\Time: <hh> : <nn>\Sec: <ss>)"}};

struct NodeItem : QTreeWidgetItem {
    const VirtualNode* node = nullptr;
};

class TreePage : public NameTree {
public:
    TreePage(const QString& name, QVBoxLayout& place)
    {
        setObjectName(name);
        setFrameShape(NoFrame);
        place.addWidget(this);
    }

    const QString& lastMask() const { return mask_; }

    // With the same mask, the node that was chosen stays chosen if it is still there.
    void showTree(VirtualTree tree, const QString& mask)
    {
        const QStringList chosen = chosenTexts();
        const QSignalBlocker quiet(this);
        clear();
        tree_ = std::move(tree);
        addTopLevelItems(itemsBelow(tree_.root));
        if (std::exchange(mask_, mask) == mask)
            setCurrentItem(findItem(chosen));
    }

    std::vector<const VirtualNode*> chosenBranch() const
    {
        std::vector<const VirtualNode*> branch;
        for (const QTreeWidgetItem* item = selectedItems().value(0); item; item = item->parent())
            branch.insert(branch.begin(), static_cast<const NodeItem*>(item)->node);
        return branch;
    }

    QStringList chosenTexts() const
    {
        QStringList texts;
        for (const VirtualNode* node : chosenBranch())
            texts += node->text;
        return texts;
    }

private:
    QList<QTreeWidgetItem*> itemsBelow(const VirtualNode& parent) const
    {
        QList<QTreeWidgetItem*> items;
        for (const VirtualNode* node : parent.sortedChildren()) {
            auto* item = new NodeItem;
            item->node = node;
            item->setText(0, node->text.simplified());
            item->setIcon(0, folderIcon_);
            item->addChildren(itemsBelow(*node));
            items += item;
        }
        return items;
    }

    QTreeWidgetItem* findItem(const QStringList& texts) const
    {
        QTreeWidgetItem* item = invisibleRootItem();
        for (const QString& text : texts) {
            int i = 0;
            while (i < item->childCount() && static_cast<NodeItem*>(item->child(i))->node->text != text)
                ++i;
            if (!(item = item->child(i)))
                break;
        }
        return texts.isEmpty() ? nullptr : item;
    }

    VirtualTree tree_;
    QString mask_;
    QIcon folderIcon_ = icon(u"folder_lines"_s);
};

class VirtualTrees : public QObject {
public:
    explicit VirtualTrees(TForm_main& window)
        : QObject(&window), window_(window), catalog_(files::native(u"list"_s)),
          TREE_STR(new TreePage(u"TREE_STR"_s, *window.panels().structurePage)),
          TREE_CAL(new TreePage(u"TREE_CAL"_s, *window.panels().calendarPage))
    {
        window.scan().buildTree = [this](ScanView view, const QString& mask) { BuildVirtualFolderTree(view, mask); };
        for (const auto& [caption, mask] : calendarMasks) {
            QAction* item = addDataItem(*window.menus().Calendar, caption, {},
                                        [&window, mask = mask] { window.scan().showTree(ScanView::Calendar, mask); });
            item->setObjectName({}); // its caption is translated
            item->setStatusTip(mask);
        }
        window.handle(act_Mask_Structure, [this] { editStructures(); });
        TREE_STR->onSelected = [this] { TREE_STRFocusChanged(*TREE_STR, ScanView::Structure); };
        TREE_CAL->onSelected = [this] { TREE_STRFocusChanged(*TREE_CAL, ScanView::Calendar); };
    }

private:
    void BuildVirtualFolderTree(ScanView view, const QString& mask)
    {
        TreePage& page = view == ScanView::Calendar ? *TREE_CAL : *TREE_STR;
        if (mask.size() <= 2) {
            page.showTree({}, {});
            return showError(TXT().txtBadMask);
        }
        stopped_ = false;
        std::optional<VirtualTree> tree;
        if (window_.scan().info().CatalogFilled || Scanner_Fill_DB()) {
            LongJob job(u"Build Tree"_s, catalog_.rowCount());
            tree =
                Build_VirtualNodesTree(catalog_, mask, [&job](const QString& file) { return job.DoFileProcess(file); });
            stopped_ = stopped_ || job.wasStopped();
        }
        if (!tree) {
            page.showTree({}, mask);
            return warnOfCatalog();
        }
        if (tree->badDates > 0)
            showWarning(u"%1 (%2)"_s.arg(translated(u"Bad Date (decode)."_s)).arg(tree->badDates));
        page.showTree(std::move(*tree), mask);
        if (page.chosenBranch().empty())
            window_.files().showFolder(window_.scan().GetFolder_Browise());
        else
            FillStructureTreeBySQL(page);
        tellResult();
    }

    bool Scanner_Fill_DB()
    {
        FolderScan& scan = window_.scan();
        const QStringList files = scan.Files();
        LongJob job(u"Load Tags"_s, files.size());
        const bool filled = catalog_.Fill_DB_FromFiles(files, job);
        stopped_ = job.wasStopped() || !scan.info().FilesScanned;
        scan.info().CatalogFilled = filled && !stopped_;
        unread_ = job.allDone() ? QString() : job.closingLine();
        return filled;
    }

    void tellResult() const
    {
        const TtxtGLV words;
        if (stopped_)
            window_.showResult(words.txtBuildTree, translated(u"stopped"_s));
        else if (!unread_.isEmpty())
            window_.showResult(words.txtBuildTree, unread_);
        else if (catalog_.rowCount() == 0)
            window_.showResult(translated(u"No Files..."_s), {});
        else
            window_.showResult(words.txtBuildTree,
                               u"%1 (%2: %3)"_s.arg(words.txtOK, words.txtTotal).arg(catalog_.rowCount()));
    }

    // Files that were renamed or tagged since are read again first. What the user has stopped is not begun again.
    void TREE_STRFocusChanged(const TreePage& page, ScanView view)
    {
        FolderScan& scan = window_.scan();
        scan.info().ScanMode = view; // what is read again after a job, or by F5, is this branch
        scan.info().ScanMask = page.lastMask();
        if (scan.info().CatalogFilled || stopped_)
            FillStructureTreeBySQL(page);
        else
            scan.Scanner_Start();
    }

    void FillStructureTreeBySQL(const TreePage& page)
    {
        if (const std::optional<QStringList> photos = photosOf(catalog_, page.chosenBranch()))
            window_.files().showFiles(*photos, page.chosenTexts().join(u'\\'));
        else
            warnOfCatalog();
    }

    void warnOfCatalog()
    {
        window_.scan().info().CatalogFilled = false;
        showWarning(u"Can not open: Files-list Database!"_s);
    }

    void editStructures()
    {
        TFullOptions& options = window_.options();
        if (const auto mask = editMask(options, &window_, u"Structure Mask Editor"_s, edMask, options.Structures)) {
            edMask = *mask;
            window_.Init_FormList();
        }
    }

    TForm_main& window_;
    Catalog catalog_;
    TreePage* TREE_STR;
    TreePage* TREE_CAL;
    QString edMask = uR"(<year>\<mmmm>\<dd> - <dddd>)"_s; // what the mask editor begins with
    bool stopped_ = false;                                // the last tree holds only a part of the photos
    QString unread_;                                      // "147 done, 1 failed"; empty = the catalog holds all
};

} // namespace

void addVirtualTrees(TForm_main& window)
{
    new VirtualTrees(window);
}

} // namespace galvina
