// The rows of tags in one window, filled from a photo and read back.
#pragma once

#include "apps/galvina/controls/history_combo.h"
#include "apps/galvina/controls/tag_row.h"
#include "apps/galvina/records/photo_info.h"

#include <map>

namespace galvina {

// A row as a dialog lists it in its table.
struct TagRow {
    Tag tag;
    const char* caption;
    const char* history = "";
    int limit = 0;
};

class TagFields {
public:
    enum Use { ForEditing, ForSearching }; // only in editing can keywords be added to those of a file

    explicit TagFields(ValueHistories& histories, Use use = ForEditing) : histories_(histories), use_(use) {}

    // The caller puts the row into its layout. `history` names the drop-down list; `limit` holds for typing.
    TMTEPanel* addCombo(Tag tag, const QString& caption, const QString& history, int limit = 0);
    TMTEPanel* addMemo(Tag tag, const QString& caption);
    TMTEPanel* addRow(Tag tag, const QString& caption,
                      QWidget* edit); // date and time, which the caller fills and reads

    void SetForm_PhotoInfo(const TTagInfo& tags);
    TTagInfo GetForm_PhotoInfo() const;
    void RememberInputText();
    std::vector<HistoryCombo*> combos() const;
    std::vector<TMTEPanel*> panels() const;

    void SetMultifile_mode(bool multi);
    bool isMulti() const { return multi_; }
    void SetForm_PhotoInfo_Bool(const TTagInfo_Bool& ticks);

    // What a save writes. For several files the ticked fields. For one file only the texts that the user has changed,
    // so that what an editor cannot hold, such as a line break, is not lost by passing through it.
    TTagInfo_Bool GetForm_PhotoInfo_Bool() const;
    bool isTyped() const; // one of the texts that it writes is not the one that was loaded

private:
    struct Row {
        TMTEPanel* panel;
        std::function<QString()> text = {}; // none for date and time
        std::function<void(const QString&)> setText = {};
        HistoryCombo* combo = nullptr;
        QString loaded = {};
    };

    ValueHistories& histories_;
    Use use_;
    std::map<Tag, Row> rows_;
    bool multi_ = false;
};

} // namespace galvina
