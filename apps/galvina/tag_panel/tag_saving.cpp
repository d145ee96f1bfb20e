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

int digits(const QString& text, int from, int count) // -1 = they are none
{
    const QStringView part = QStringView(text).sliced(from, count);
    return std::ranges::all_of(part, [](QChar c) { return c >= u'0' && c <= u'9'; }) ? part.toInt() : -1;
}

// Files that take no tags count as skipped, so that the closing line never says "OK" of them.
bool runOnTagged(TForm_main& window, const QString& caption, const QStringList& paths,
                 const std::function<void(LongJob&)>& work)
{
    const qsizetype tagged = std::ranges::count_if(paths, IsSupport_WriteTag);
    LongJob job(caption, tagged);
    for (qsizetype i = tagged; i < paths.size(); ++i)
        job.skipped();
    work(job);
    window.finish(job);
    return job.doneCount() > 0 || tagged == 0;
}

} // namespace

bool mayReplaceTags(const QStringList& paths, const TTagInfo& values, const TTagInfo_Bool& apply)
{
    if (paths.size() < 2)
        return true;
    LongJob job(u"Load Tags"_s, paths.size());
    qsizetype replaced = 0;
    for (const QString& path : paths) {
        if (!job.DoFileProcess(path))
            return false;
        const auto photo = IsSupport_WriteTag(path) ? LoadTagFromFile(path) : std::nullopt;
        replaced += photo && replacesTags(photo->tags, values, apply);
    }
    job.finish();
    const QString question =
        translated(u"%1 of the selected photos have other tags there, which are lost. Replace them?"_s);
    return replaced == 0 || askYesNo(question.arg(replaced), Loss::ForGood);
}

bool SaveTag_TagInfo(TForm_main& window, const QStringList& paths, const TTagInfo& values, TTagInfo_Bool apply)
{
    apply[Tag::Date] = apply[Tag::Date] && values.Date.isValid();
    apply[Tag::Time] = apply[Tag::Time] && values.Time.isValid();
    apply[Tag::KeywordsAdd] = apply[Tag::KeywordsAdd] && apply[Tag::Keywords];
    if (paths.isEmpty() || !apply.any()) {
        window.showResult(TXT().txtTags_Save, translated(u"nothing to save"_s));
        return true;
    }
    return runOnTagged(window, u"Save Tags"_s, paths,
                       [&](LongJob& job) { List_SaveMultiTag(paths, values, apply, job); });
}

void deleteTags(TForm_main& window, const QStringList& paths)
{
    if (!paths.isEmpty()
        && askYesNo(translated(u"Delete the tags of %1 selected file(s)?"_s).arg(paths.size()), Loss::ForGood))
        runOnTagged(window, u"Delete Tags"_s, paths, [&](LongJob& job) { List_DeleteTags(paths, job); });
}

QDate Form_Get_date(const QString& text)
{
    if (text.size() != 10 || digits(text, 0, 4) < 1)
        return {};
    return {digits(text, 0, 4), digits(text, 5, 2), digits(text, 8, 2)};
}

QTime Form_Get_Time(const QString& text)
{
    return text.size() == 8 ? QTime(digits(text, 0, 2), digits(text, 3, 2), digits(text, 6, 2)) : QTime();
}

} // namespace galvina
