// What all cards of a package row share: the grid, the machine at the top, and the lines that say when and by whom the
// counters were read.
#pragma once

#include "platform/windows/form.h"

namespace package {

inline const QString largeFont = u"13.Verdana Bold"_s;
inline const QString amountPicture = u"999999999999.99"_s;
inline const QString percentPicture = u"99.99"_s;

class CardFrame {
public:
    static constexpr double previousColumn = 23, valueColumn = 44, resultColumn = 65, valueWidth = 20;
    static constexpr double firstRow = 4.9, dateRow = 6.9, operationRow = 8.9; // of the lines of the header

    // `previous` is the reading that stands to the left of this one; the cards of the viewer have none.
    CardFrame(const QString& title, QSizeF cells, windows::RowEditor& reading, windows::RowEditor* previous);

    windows::Form& form() { return form_; }

    // The captions of the header and its left column; `since` is the date there. The right column is the card's own.
    void addHeader(QDate since, windows::Colours everySecondCaption);
    void addCaption(double row, const QString& text, windows::Colours colours = {}, const QString& font = {});
    void addPrevious(double row, tables::Field field, const QString& picture = {}); // where the card has one

    // Locked, until the card says otherwise.
    static windows::Entry cell(double row, double column, const windows::Value& value, const QString& picture = {});
    windows::Button exitButton(double width);
    void addToolbar(double row, double width, std::vector<windows::Button> buttons);

private:
    void addMachine();

    windows::RowEditor& reading_;
    windows::RowEditor* previous_;
    windows::Form form_;
};

struct HeaderLine {
    QStringView caption;
    tables::Field field;
};
extern const std::array<HeaderLine, 5> headerLines; // one a row, from CardFrame::firstRow

} // namespace package
