#include "apps/galvina/tag_panel/tag_saving.h"

#include "apps/galvina/controls/long_job.h"
#include "apps/galvina/images/image_tags.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "apps/galvina/main_window/main_window.h"

#include <algorithm>

namespace galvina {

namespace {

// Files that take no tags count as skipped, so that the closing line never says "OK" of them.
bool runOnTagged(TForm_main& window, const QString& caption, const QStringList& paths,
                 const std::function<void(LongJob&)>& work)
{
    const qsizetype tagged = std::ranges::count_if(paths, IsSupport_WriteTag);
    LongJob job(caption, tagged);
    for (qsizetype i = tagged; i < paths.size(); ++i)
        job.skipped();
    work(job);
    window.finish(job, TForm_main::Selection::Stays);
    return job.doneCount() > 0;
}

} // namespace

bool SaveTag_TagInfo(TForm_main& window, const QStringList& paths, const TTagInfo& values, const TTagInfo_Bool& apply)
{
    return runOnTagged(window, u"Save Tags"_s, paths,
                       [&](LongJob& job) { List_SaveMultiTag(paths, values, apply, job); });
}

void deleteTags(TForm_main& window, const QStringList& paths)
{
    if (!paths.isEmpty() && askYesNo(translated(u"Delete the tags of %1 selected file(s)?"_s).arg(paths.size())))
        runOnTagged(window, u"Delete Tags"_s, paths, [&](LongJob& job) { List_DeleteTags(paths, job); });
}

} // namespace galvina
