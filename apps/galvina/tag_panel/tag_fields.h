// The rows of tags in one window, filled from a photo and read back.
#pragma once

#include "apps/galvina/controls/history_combo.h"
#include "apps/galvina/controls/tag_row.h"
#include "apps/galvina/records/photo_info.h"

#include <map>

namespace galvina {

class TagFields {
public:
    explicit TagFields(ValueHistories& histories) : histories_(histories) {}

    // The caller puts the row into its layout. `history` names the drop-down list; `limit` holds for typing.
    TMTEPanel* addCombo(Tag tag, const QString& caption, const QString& history, int limit = 0);
    TMTEPanel* addMemo(Tag tag, const QString& caption);
    TMTEPanel* addRow(Tag tag, const QString& caption,
                      QWidget* edit); // date and time, which the caller fills and reads

    void SetForm_PhotoInfo(const TTagInfo& tags);
    TTagInfo GetForm_PhotoInfo() const;
    void RememberInputText();
    std::vector<HistoryCombo*> combos() const;

    void SetMultifile_mode(bool multi);
    bool isMulti() const { return multi_; }
    void SetForm_PhotoInfo_Bool(const TTagInfo_Bool& ticks);

    // What a save writes. For several files the ticked fields. For one file only the texts that the user has changed,
    // so that what an editor cannot hold, such as a line break, is not lost by passing through it.
    TTagInfo_Bool GetForm_PhotoInfo_Bool() const;

private:
    struct Row {
        TMTEPanel* panel;
        std::function<QString()> text = {}; // none for date and time
        std::function<void(const QString&)> setText = {};
        HistoryCombo* combo = nullptr;
        QString loaded = {};
    };

    ValueHistories& histories_;
    std::map<Tag, Row> rows_;
    bool multi_ = false;
};

} // namespace galvina
