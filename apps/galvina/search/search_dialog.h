// "Search": where to look, and the conditions.
#pragma once

#include "apps/galvina/controls/dialog.h"
#include "apps/galvina/search/search.h"
#include "apps/galvina/tag_panel/tag_fields.h"
#include "platform/dates/date_field.h"

class QCheckBox;
class QGridLayout;
class QRadioButton;

namespace galvina {

// Mask, size, the ticks of the first page and the options are as they were when it was last closed.
class TFormSearch : public Dialog {
public:
    TFormSearch(TFullOptions& options, QWidget* owner);

    void SetStartFolder(const QString& folder);
    void SetForm_SearchOptions(const TSearchOptions& search); // the tags, their ticks, and those dates that are set
    TSearchOptions GetForm_SearchOptions() const;             // SearchPath as it was typed

    void accept() override;

protected:
    void showEvent(QShowEvent* event) override;

private:
    struct DateRange {
        QCheckBox* use;
        dates::DateField* from;
        dates::DateField* to;
    };
    QWidget* makeGeneralPage();
    QWidget* makeConditions();
    QWidget* makeOptionsPage();
    static DateRange addDateRange(QGridLayout& grid, const QString& caption);

    TagFields fields_;
    HistoryCombo* path_;
    QCheckBox* useMask_;
    HistoryCombo* mask_;
    DateRange fileDate_;
    DateRange exifDate_;
    QCheckBox* useSize_;
    QComboBox* comparison_;
    QSpinBox* size_;
    QComboBox* unit_;
    QCheckBox* caseSensitive_;
    QRadioButton* or_;
};

} // namespace galvina
