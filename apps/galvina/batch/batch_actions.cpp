#include "apps/galvina/batch/batch_actions.h"

#include "apps/galvina/batch/convert.h"
#include "apps/galvina/batch/format_dialogs.h"
#include "apps/galvina/batch/resize_dialog.h"
#include "apps/galvina/batch/rotate_dialog.h"
#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/main_window/main_window.h"

#include <QFileInfo>

namespace galvina {
namespace {

template <class ToolDialog>
void runDialog(TForm_main& window, QWidget* owner, const QStringList& files)
{
    ToolDialog dialog(window.options(), owner);
    dialog.SetFilenames(files);
    dialog.Form_SetFolder(QFileInfo(files.value(0, window.files().folder() + u'/')).absolutePath());
    dialog.onWorkEnded = [&window](LongJob& job) { window.finish(job); };
    dialog.run();
}

void convert(TForm_main& window, const QStringList& files)
{
    TForm_Converter dialog(window.options(), &window);
    if (!dialog.run() || dialog.GetForm_Format_ID() < 0)
        return;
    LongJob job(u"Convert Images"_s, files.size());
    convertFiles(files, dialog.GetForm_Format_ID(), job);
    window.finish(job);
}

} // namespace

void resizeImages(TForm_main& window, QWidget* owner, const QStringList& files)
{
    runDialog<TForm_Resize>(window, owner, files);
}

void addBatchTools(TForm_main& window)
{
    const FileList& list = window.files();
    window.handle(act_tools_Resize_Images, [&] { resizeImages(window, &window, list.selectedPaths()); });
    window.handle(act_tools_rotateFiles, [&] { runDialog<TForm_RotateFiles>(window, &window, list.selectedPaths()); });
    window.handle(act_tools_Convert_Files, [&] { convert(window, list.selectedPaths()); });
}

} // namespace galvina
