#include "apps/galvina/masks/rename_actions.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/main_window/main_window.h"
#include "apps/galvina/masks/mask_editor.h"
#include "apps/galvina/masks/rename.h"
#include "apps/galvina/masks/rename_preview.h"

#include <QComboBox>

namespace galvina {
namespace {

QString currentMask(const TForm_main& window)
{
    return window.panels().edMaskRename->currentText();
}

// The saved masks may have changed too, and showing them empties the box.
void takeMask(TForm_main& window, const QString& mask)
{
    window.Init_FormList();
    window.panels().edMaskRename->setEditText(mask);
}

void renameFiles(TForm_main& window, const QStringList& files)
{
    if (currentMask(window).trimmed().isEmpty())
        return;
    LongJob job(u"Rename Files"_s, files.size());
    window.files().follow(List_Rename(files, currentMask(window), job));
    window.finish(job);
}

void previewAndRename(TForm_main& window, const QStringList& files)
{
    const QVariant fromMenu = window.action(act_List_Rename_Test).data();
    TForm_Test_Rename preview(window.options(), &window, files,
                              fromMenu.isValid() ? fromMenu.toString() : currentMask(window));
    const bool accepted = preview.run();
    takeMask(window, accepted ? preview.GetForm_Test_Rename_Mask() : currentMask(window));
    if (accepted)
        renameFiles(window, files);
}

} // namespace

void addRenaming(TForm_main& window)
{
    window.handle(act_List_Rename, [&window] { renameFiles(window, window.files().selectedPaths()); });
    window.handle(act_List_Rename_Test, [&window] { previewAndRename(window, window.files().selectedPaths()); });
    window.handle(act_Mask_Rename, [&window] {
        TFullOptions& options = window.options();
        if (const auto mask =
                editMask(options, &window, u"Rename Mask Editor"_s, currentMask(window), options.MaskRename))
            takeMask(window, *mask);
    });
}

} // namespace galvina
