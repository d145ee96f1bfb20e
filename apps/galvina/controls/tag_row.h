// One tag as a row of a window: its caption and its editor.
#pragma once

#include <QWidget>

#include <span>

class QCheckBox;
class QLabel;

namespace galvina {

// For one file the caption is a label. In multi mode (several files, or a search) it is a check box, and the editor
// is enabled only while that is ticked. The tick survives a change of mode.
class TMTEPanel : public QWidget {
public:
    TMTEPanel(const QString& caption, QWidget* edit);

    void setMulti(bool multi);
    bool Checked() const;
    void setChecked(bool checked);

    // A second check box at the right end, shown in multi mode only.
    void addButton2(const QString& caption);
    bool Checked2() const;
    void setChecked2(bool checked);

    // Gives the rows of a column one caption width, so that their editors begin on a line.
    static void alignCaptions(std::span<TMTEPanel* const> column);

private:
    void RefreshData();
    void Set_Enabled();

    QLabel* label_;
    QCheckBox* tick_;
    QWidget* edit_;
    QCheckBox* button2_ = nullptr;
    bool multi_ = false;
};

} // namespace galvina
