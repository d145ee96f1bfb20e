#include "apps/galvina/tag_panel/tag_fields.h"

#include "apps/galvina/records/fields.h"
#include "platform/look/text_editor.h"
#include "platform/text/literals.h"

namespace galvina {

TMTEPanel* TagFields::addRow(Tag tag, const QString& caption, QWidget* edit)
{
    auto* panel = new TMTEPanel(caption, edit);
    if (tag == Tag::Keywords && use_ == ForEditing)
        panel->addButton2(u"Add"_s);
    rows_[tag] = {panel};
    return panel;
}

TMTEPanel* TagFields::addCombo(Tag tag, const QString& caption, const QString& history, int limit)
{
    auto* combo = new HistoryCombo(histories_, history, limit);
    TMTEPanel* panel = addRow(tag, caption, combo);
    rows_[tag] = {panel, [combo] { return combo->text(); }, [combo](const QString& text) { combo->setText(text); },
                  combo};
    return panel;
}

TMTEPanel* TagFields::addMemo(Tag tag, const QString& caption)
{
    auto* memo = new windows::TextEditor;
    memo->setTabChangesFocus(true);
    memo->setMinimumHeight(56);
    TMTEPanel* panel = addRow(tag, caption, memo);
    rows_[tag] = {panel, [memo] { return memo->toPlainText(); },
                  [memo](const QString& text) { memo->setPlainText(text); }};
    return panel;
}

void TagFields::SetForm_PhotoInfo(const TTagInfo& tags)
{
    for (auto& [tag, row] : rows_) {
        if (!row.text)
            continue;
        row.setText(tags.*tagField(tag).text);
        row.loaded = row.text();
    }
}

TTagInfo TagFields::GetForm_PhotoInfo() const
{
    TTagInfo tags;
    for (const auto& [tag, row] : rows_) {
        if (row.text)
            tags.*tagField(tag).text = row.text();
    }
    return tags;
}

std::vector<HistoryCombo*> TagFields::combos() const
{
    std::vector<HistoryCombo*> combos;
    for (const auto& [tag, row] : rows_) {
        if (row.combo)
            combos.push_back(row.combo);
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

bool TagFields::isTyped() const
{
    return std::ranges::any_of(rows_, [this](const auto& entry) {
        const Row& row = entry.second;
        return row.text && row.text() != row.loaded && (!multi_ || row.panel->Checked());
    });
}

TTagInfo_Bool TagFields::GetForm_PhotoInfo_Bool() const
{
    TTagInfo_Bool flags;
    for (const auto& [tag, row] : rows_) {
        flags[tag] = multi_ ? row.panel->Checked() : row.text && row.text() != row.loaded;
        if (multi_ && row.panel->Checked2())
            flags[Tag::KeywordsAdd] = true;
    }
    return flags;
}

} // namespace galvina
