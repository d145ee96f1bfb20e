#include "apps/galvina/tag_panel/tag_fields.h"

#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "apps/galvina/records/fields.h"
#include "platform/dates/date_field.h"
#include "platform/look/text_editor.h"

#include <QRegularExpression>

#include <algorithm>

namespace galvina {
namespace {

const QString dateForm = u"yyyy.MM.dd"_s;
const QString timeForm = u"HH:mm:ss"_s;

QString textOf(const TTagInfo& tags, Tag tag)
{
    return tag == Tag::Date   ? tags.Date.toString(dateForm)
           : tag == Tag::Time ? tags.Time.toString(timeForm)
                              : tags.*tagField(tag).text;
}

int digits(const QString& text, int from, int count) // -1 = they are none
{
    const QStringView part = QStringView(text).sliced(from, count);
    return std::ranges::all_of(part, [](QChar c) { return c >= u'0' && c <= u'9'; }) ? part.toInt() : -1;
}

} // namespace

TMTEPanel* TagFields::addRow(Tag tag, const QString& caption, QWidget* edit, const std::function<QString()>& text,
                             const std::function<void(const QString&)>& setText)
{
    auto* panel = new TMTEPanel(caption, edit);
    if (tag == Tag::Keywords && use_ == ForEditing)
        panel->addButton2(u"Add"_s);
    rows_[tag] = {panel, edit, text, setText};
    return panel;
}

TMTEPanel* TagFields::add(const TagRow& row)
{
    if (row.tag == Tag::Date || row.tag == Tag::Time) {
        auto* edit = new QLineEdit;
        edit->setObjectName(row.history);
        edit->setPlaceholderText(row.tag == Tag::Date ? u"yyyy.mm.dd"_s : u"hh:mm:ss"_s);
        edit->setMinimumWidth(edit->fontMetrics().horizontalAdvance(u"0000.00.00"_s) + 16);
        edit->setMinimumHeight(combos().front()->sizeHint().height()); // keeps the rows in line
        return addRow(
            row.tag, row.caption, edit, [edit] { return edit->text().trimmed(); },
            [edit](const QString& text) { edit->setText(text); });
    }
    if (*row.history != 0) {
        auto* combo = new HistoryCombo(histories_, row.history, row.limit);
        return addRow(
            row.tag, row.caption, combo, [combo] { return combo->text(); },
            [combo](const QString& text) { combo->setText(text); });
    }
    auto* memo = new windows::TextEditor;
    memo->setTabChangesFocus(true);
    memo->setMinimumHeight(56);
    return addRow(
        row.tag, row.caption, memo, [memo] { return memo->toPlainText(); },
        [memo](const QString& text) { memo->setPlainText(text); });
}

TMTEPanel* TagFields::addDate(const QString& caption, dates::DateField* edit)
{
    const auto text = [edit] {
        return edit->date().isValid() ? edit->date().toString(dateForm) : edit->text().trimmed();
    };
    return addRow(Tag::Date, caption, edit, text, [edit](const QString& date) { edit->setDate(Form_Get_date(date)); });
}

void TagFields::SetForm_PhotoInfo(const TTagInfo& tags)
{
    for (auto& [tag, row] : rows_) {
        if (const QString text = textOf(tags, tag); text != row.text())
            row.setText(text); // one that has just been saved keeps its cursor
        row.loaded = row.text();
        row.panel->setChecked(false);
        row.panel->setChecked2(false);
    }
}

TTagInfo TagFields::GetForm_PhotoInfo() const
{
    TTagInfo tags;
    for (const auto& [tag, row] : rows_) {
        if (tag == Tag::Date)
            tags.Date = Form_Get_date(row.text());
        else if (tag == Tag::Time)
            tags.Time = Form_Get_Time(row.text());
        else
            tags.*tagField(tag).text = row.text();
    }
    return tags;
}

std::vector<HistoryCombo*> TagFields::combos() const
{
    std::vector<HistoryCombo*> combos;
    for (const auto& [tag, row] : rows_) {
        if (auto* combo = dynamic_cast<HistoryCombo*>(row.edit))
            combos.push_back(combo);
    }
    return combos;
}

std::vector<TMTEPanel*> TagFields::panels() const
{
    std::vector<TMTEPanel*> panels;
    for (const auto& [tag, row] : rows_)
        panels.push_back(row.panel);
    return panels;
}

void TagFields::RememberInputText()
{
    for (HistoryCombo* combo : combos())
        combo->RememberText();
}

void TagFields::SetMultifile_mode(bool multi)
{
    multi_ = multi;
    for (const auto& [tag, row] : rows_)
        row.panel->setMulti(multi);
}

void TagFields::SetForm_PhotoInfo_Bool(const TTagInfo_Bool& ticks)
{
    for (const auto& [tag, row] : rows_) {
        row.panel->setChecked(ticks[tag]);
        row.panel->setChecked2(ticks[Tag::KeywordsAdd]);
    }
}

TTagInfo_Bool TagFields::GetForm_PhotoInfo_Bool() const
{
    TTagInfo_Bool flags;
    for (const auto& [tag, row] : rows_) {
        const bool isMoment = tag == Tag::Date || tag == Tag::Time;
        flags[tag] = (multi_ ? row.panel->Checked() : row.text() != row.loaded) && !(isMoment && row.text().isEmpty());
        if (multi_ && row.panel->Checked2())
            flags[Tag::KeywordsAdd] = true;
    }
    return flags;
}

bool TagFields::Check_Valid_Save(const QString& wrongDate) const
{
    const TTagInfo_Bool apply = GetForm_PhotoInfo_Bool();
    const TTagInfo values = GetForm_PhotoInfo();
    QStringList faults;
    if (apply[Tag::Date] && !values.Date.isValid())
        faults += translated(wrongDate);
    if (apply[Tag::Time] && !values.Time.isValid())
        faults += translated(u"Invalid Time Format (HH.MM.SS)! "_s);
    if (!faults.isEmpty())
        showError(faults.join(u'\n'));
    return faults.isEmpty();
}

QDate Form_Get_date(const QString& text)
{
    if (text.size() != 10 || digits(text, 0, 4) < 1)
        return {};
    return {digits(text, 0, 4), digits(text, 5, 2), digits(text, 8, 2)};
}

QTime Form_Get_Time(const QString& text)
{
    static const QRegularExpression form(u"^(\\d\\d?)\\D(\\d\\d)(?:\\D(\\d\\d))?$"_s);
    const QRegularExpressionMatch time = form.match(text);
    return time.hasMatch() ? QTime(time.captured(1).toInt(), time.captured(2).toInt(), time.captured(3).toInt())
                           : QTime();
}

} // namespace galvina
