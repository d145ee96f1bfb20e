// The rows of tags in one window, filled from a photo and read back.
#pragma once

#include "apps/galvina/controls/history_combo.h"
#include "apps/galvina/controls/tag_row.h"
#include "apps/galvina/records/photo_info.h"

#include <functional>
#include <map>

namespace dates {
class DateField;
}

namespace galvina {

// A row as a window lists it in its table.
struct TagRow {
    Tag tag;
    const char* caption;
    const char* history = ""; // names the drop-down list; none = a text of several lines
    int limit = 0;            // holds for typing
};

class TagFields {
public:
    enum Use { ForEditing, ForSearching }; // only in editing can keywords be added to those of a file

    explicit TagFields(ValueHistories& histories, Use use = ForEditing) : histories_(histories), use_(use) {}

    // The caller puts the rows into its layout.
    TMTEPanel* add(const TagRow& row); // date and time are typed as "2012.11.07" and "14:05:00"
    TMTEPanel* addDate(const QString& caption, dates::DateField* edit);

    void SetForm_PhotoInfo(const TTagInfo& tags); // no field is ticked afterwards
    TTagInfo GetForm_PhotoInfo() const;
    void RememberInputText();
    std::vector<HistoryCombo*> combos() const;
    std::vector<TMTEPanel*> panels() const;

    void SetMultifile_mode(bool multi);
    void SetForm_PhotoInfo_Bool(const TTagInfo_Bool& ticks);

    // What a save writes: for several files the ticked fields, for one file those that the user has changed, so that
    // what an editor cannot hold, such as a line break, is not lost by passing through it. An empty date or time is
    // never written.
    TTagInfo_Bool GetForm_PhotoInfo_Bool() const;
    bool Check_Valid_Save(const QString& wrongDate) const; // false = a box has refused a date or time

private:
    struct Row {
        TMTEPanel* panel;
        QWidget* edit;
        std::function<QString()> text;
        std::function<void(const QString&)> setText;
        QString loaded = {};
    };
    TMTEPanel* addRow(Tag tag, const QString& caption, QWidget* edit, const std::function<QString()>& text,
                      const std::function<void(const QString&)>& setText);

    ValueHistories& histories_;
    Use use_;
    std::map<Tag, Row> rows_;
    bool multi_ = false;
};

// "2012.11.07" and "14:05:00", "14:05" or "8:30", with any sign between the numbers. Null = the text is none.
QDate Form_Get_date(const QString& text);
QTime Form_Get_Time(const QString& text);

} // namespace galvina
