#include "apps/galvina/search/search_action.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/images/image_tags.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/main_window/main_window.h"
#include "apps/galvina/search/search_dialog.h"

#include <QFileInfo>

namespace galvina {
namespace {

// The dialog begins with the values of the focused photo, so that photos like it are found by a tick.
TSearchOptions optionsLike(const QString& path)
{
    TSearchOptions search;
    search.TagText = LoadTagFromFile(path).value_or(TPhotoInfo()).tags;
    search.FileDate_1 = search.FileDate_2 = QFileInfo(path).lastModified().date();
    search.ExifDate_1 = search.ExifDate_2 = search.TagText.Date;
    return search;
}

void showFound(TForm_main& window, const TSearchOptions& search)
{
    SearchResult result;
    LongJob job(u"Start Search..."_s);
    if (!search.SearchPath.isEmpty()) {
        const QString progress = translated(u"Found: %1 / %2 files"_s);
        result = job.inBackground([&](const GoOn& goOn) {
            return Search_FindFiles(search, [&](const SearchResult& soFar) {
                return goOn(progress.arg(soFar.Found.size()).arg(soFar.Scanned));
            });
        });
    }
    job.finish();
    window.scan().showFound(result.Found);
    window.files().setFocus();
    window.files().tellChanges(); // else that would take the place of the result
    const QString found = translated(u"Found: "_s) + QString::number(result.Found.size());
    window.status().Status_Info(
        StatusBar::lastItem, job.wasStopped() ? u"%1 (%2)"_s.arg(found, translated(u"stopped"_s)) : found, u"find"_s);
}

void act_File_SearchExecute(TForm_main& window, TTagInfo_Bool& ticks)
{
    TSearchOptions search = optionsLike(window.files().GetFocusedFilename());
    search.TagCheck = ticks;
    TFormSearch dialog(window.options(), &window);
    dialog.SetStartFolder(window.scan().GetFolder_Browise());
    dialog.SetForm_SearchOptions(search);
    const bool started = dialog.run();
    search = dialog.GetForm_SearchOptions();
    ticks = search.TagCheck;
    search.SearchPath = typedFolder(search.SearchPath, window.scan().GetFolder_Browise());
    if (started)
        showFound(window, search);
}

} // namespace

void addSearch(TForm_main& window)
{
    window.handle(act_File_Search,
                  [&window, ticks = std::make_shared<TTagInfo_Bool>()] { act_File_SearchExecute(window, *ticks); });
}

} // namespace galvina
