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
    dialog.Form_SetFolder(QFileInfo(files.first()).absolutePath());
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
    window.handleSelected(act_tools_Resize_Images, std::bind_front(resizeImages, std::ref(window), &window));
    window.handleSelected(act_tools_rotateFiles,
                          std::bind_front(runDialog<TForm_RotateFiles>, std::ref(window), &window));
    window.handleSelected(act_tools_Convert_Files, std::bind_front(convert, std::ref(window)));
}

} // namespace galvina
