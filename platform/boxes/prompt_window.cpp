#include "platform/boxes/prompt_window.h"

#include "platform/boxes/box_window.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/look/fonts.h"
#include "platform/look/palette.h"
#include "platform/look/pictures.h"
#include "platform/text/blanks.h"
#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"

#include <QCalendarWidget>
#include <QCheckBox>
#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QRegularExpressionValidator>
#include <QSet>
#include <QToolButton>
#include <QVBoxLayout>

#include <algorithm>

namespace boxes {
namespace {

void makeDateEdit(QLineEdit& edit)
{
    edit.setFont(windows::suiteFont(u"10.Courier"_s));
    edit.setInputMask(u"00.00.0000"_s);
    edit.setFixedWidth(QFontMetrics(edit.font()).horizontalAdvance(u'0') * 11 + 16);
}

// A date is typed, or found with the arrows and the page keys.
class CalendarWindow : public BoxWindow {
public:
    explicit CalendarWindow(QDate start) : BoxWindow(u"Datum"_s, nullptr), edit_(new QLineEdit(this))
    {
        auto* layout = new QVBoxLayout(this);
        layout->setSizeConstraint(QLayout::SetFixedSize);
        calendar_ = new QCalendarWidget(this);
        calendar_->setLocale(QLocale(QLocale::Serbian, QLocale::LatinScript, QLocale::Serbia));
        calendar_->setFirstDayOfWeek(Qt::Monday);
        calendar_->setVerticalHeaderFormat(QCalendarWidget::NoVerticalHeader);
        calendar_->setGridVisible(false);
        calendar_->setDateEditEnabled(false);
        calendar_->setFocusPolicy(Qt::NoFocus);
        makeDateEdit(*edit_);
        layout->addWidget(edit_, 0, Qt::AlignHCenter);
        layout->addWidget(calendar_);
        choose(start.isValid() ? start : text::today());
        edit_->setFocus();
        connect(edit_, &QLineEdit::textEdited, this, [this](const QString& typed) {
            if (const QDate date = text::dateFromText(typed); date.isValid())
                calendar_->setSelectedDate(date);
        });
        connect(calendar_, &QCalendarWidget::clicked, this, [this](QDate date) {
            choose(date);
            finish(1);
        });
    }

    QDate date() const { return calendar_->selectedDate(); }

protected:
    bool keyPressed(QKeyEvent& event) override
    {
        const QDate now = date();
        switch (event.key()) {
        case Qt::Key_Return:
        case Qt::Key_Enter:
            if (text::dateFromText(edit_->text()) == now) {
                finish(1);
            } else {
                TON_GRESKE();
                edit_->selectAll();
            }
            return true;
        case Qt::Key_Left: choose(now.addDays(-1)); return true;
        case Qt::Key_Right: choose(now.addDays(1)); return true;
        case Qt::Key_Up: choose(now.addDays(-7)); return true;
        case Qt::Key_Down: choose(now.addDays(7)); return true;
        case Qt::Key_PageUp: choose(now.addMonths(-1)); return true;
        case Qt::Key_PageDown: choose(now.addMonths(1)); return true;
        case Qt::Key_Home: choose(now.addDays(1 - now.day())); return true;
        case Qt::Key_End: choose(now.addDays(now.daysInMonth() - now.day())); return true;
        default: return BoxWindow::keyPressed(event);
        }
    }

private:
    void choose(QDate date)
    {
        calendar_->setSelectedDate(date);
        edit_->setText(text::dateText(date));
        edit_->selectAll(); // the first digit replaces it
    }

    QLineEdit* edit_;
    QCalendarWidget* calendar_;
};

class PromptWindow : public BoxWindow {
public:
    explicit PromptWindow(const Prompt& prompt) : BoxWindow(prompt.title, nullptr), prompt_(prompt)
    {
        auto* layout = new QVBoxLayout(this);
        layout->setContentsMargins(20, 18, 20, 18);
        layout->setSpacing(8);
        layout->setSizeConstraint(QLayout::SetFixedSize);
        for (const QString& line : prompt.lines)
            layout->addWidget(plainLabel(line));

        auto* grid = new QGridLayout;
        grid->setHorizontalSpacing(12);
        grid->setVerticalSpacing(8);
        grid->setColumnStretch(1, 1);
        layout->addLayout(grid);
        for (const Field& field : prompt.fields)
            addField(field, *grid);

        wrong_ = plainLabel({});
        wrong_->setStyleSheet(u"color: %1"_s.arg(windows::textColour({.text = 10}).name()));
        wrong_->hide();
        layout->addWidget(wrong_);

        auto* row = new QHBoxLayout;
        row->setSpacing(10);
        row->addStretch();
        QPushButton* accept = boxButton(prompt.buttons.value(0, u"  OK  "_s), this);
        QPushButton* cancel = boxButton(prompt.buttons.value(1, u"Odustani - Cancel"_s), this);
        for (QPushButton* button : {accept, cancel}) {
            button->setMinimumSize(96, 32);
            row->addWidget(button);
        }
        connect(accept, &QPushButton::clicked, this, [this] { tryToAccept(); });
        connect(cancel, &QPushButton::clicked, this, [this] { finish(0); });
        layout->addSpacing(6);
        layout->addLayout(row);
        const QMargins margins = layout->contentsMargins(); // a layout of fixed size knows no minimum width
        layout->addStrut(std::min(titleWidth(), room().width()) - margins.left() - margins.right());
        if (!inputs_.empty())
            enter(inputs_.front());
    }

    QStringList values() const
    {
        QStringList result;
        for (size_t i = 0; i < inputs_.size(); ++i) {
            if (const auto* tick = qobject_cast<const QCheckBox*>(inputs_[i])) {
                result += tick->isChecked() ? u"1"_s : QString();
                continue;
            }
            const QString typed = qobject_cast<const QLineEdit*>(inputs_[i])->text();
            result += prompt_.fields[i].kind == Field::Kind::Text ? text::composed(typed) : typed;
        }
        return result;
    }

protected:
    // Enter, Tab and Down go to the next field, Up to the one before; Enter in the last field accepts, on a button
    // presses it.
    bool keyPressed(QKeyEvent& event) override
    {
        switch (event.key()) {
        case Qt::Key_Return:
        case Qt::Key_Enter:
            if (auto* button = qobject_cast<QPushButton*>(focusWidget()))
                button->click();
            else
                focusWidget() == inputs_.back() ? tryToAccept() : goOn(true);
            return true;
        case Qt::Key_Tab:
        case Qt::Key_Down: goOn(true); return true;
        case Qt::Key_Backtab:
        case Qt::Key_Up: goOn(false); return true;
        default: return BoxWindow::keyPressed(event);
        }
    }

    // The first click marks a date, as the keys do: digits typed into its middle would make another one.
    bool mousePressed(QWidget& on) override
    {
        const auto* edit = qobject_cast<QLineEdit*>(&on);
        if (!edit || edit->inputMask().isEmpty() || edit == focusWidget())
            return false;
        enter(&on);
        return true;
    }

private:
    void goOn(bool down)
    {
        focusNextPrevChild(down);
        enter(focusWidget());
    }

    void enter(QWidget* input)
    {
        for (size_t i = 0; i < inputs_.size(); ++i) { // "1 .2 .2024" becomes "01.02.2024"
            if (prompt_.fields[i].kind != Field::Kind::Date)
                continue;
            auto* edit = qobject_cast<QLineEdit*>(inputs_[i]);
            if (const QDate date = text::dateFromText(edit->text()); date.isValid())
                edit->setText(text::dateText(date));
        }
        input->setFocus();
        if (auto* edit = qobject_cast<QLineEdit*>(input))
            edit->selectAll(); // the first letter replaces the old value
    }

    QLabel* plainLabel(const QString& text)
    {
        auto* label = new QLabel(files::withPathsShown(text), this);
        label->setTextFormat(Qt::PlainText);
        label->setMaximumWidth(room().width() - 60);
        label->setWordWrap(label->sizeHint().width() > label->maximumWidth());
        return label;
    }

    void addField(const Field& field, QGridLayout& grid)
    {
        if (!field.heading.isEmpty())
            grid.addWidget(plainLabel(field.heading), grid.rowCount(), 0, 1, 2);
        const int row = grid.rowCount();
        if (field.kind == Field::Kind::Tick) {
            auto* tick = new QCheckBox(QString(field.label).replace(u'&', u"&&"_s), this);
            tick->setChecked(!field.initial.isEmpty());
            grid.addWidget(tick, row, 0, 1, 2);
            return add(tick);
        }
        auto* edit = new QLineEdit(this);
        edit->setFont(windows::suiteFont(u"10.Courier"_s));
        edit->setMaxLength(field.width);
        edit->setFixedWidth(std::min(QFontMetrics(edit->font()).horizontalAdvance(u'0') * (field.width + 1) + 16,
                                     room().width() - 200));
        if (field.kind == Field::Kind::Number)
            takeOnlyNumbers(*edit);
        if (field.kind == Field::Kind::Secret)
            edit->setEchoMode(QLineEdit::Password);
        if (field.kind == Field::Kind::Date)
            makeDateEdit(*edit);
        edit->setText(text::withoutTrailingBlanks(field.initial));

        auto* label = plainLabel(field.label);
        label->setVisible(!field.label.isEmpty());
        grid.addWidget(label, row, 0);
        auto* place = new QHBoxLayout;
        place->addWidget(edit);
        if (field.kind == Field::Kind::Date) {
            auto* pick = new QToolButton(this);
            pick->setAccessibleName(u"Kalendar"_s);
            pick->setIcon(windows::picture(52).icon());
            pick->setFocusPolicy(Qt::NoFocus);
            pick->setCursor(Qt::PointingHandCursor);
            connect(pick, &QToolButton::clicked, this, [edit] {
                if (const auto date = service().pickDate(text::dateFromText(edit->text())))
                    edit->setText(text::dateText(*date));
            });
            place->addWidget(pick);
        }
        place->addStretch();
        grid.addLayout(place, row, 1);
        add(edit);
    }

    void add(QWidget* input) { inputs_.push_back(input); }

    // "2.5" without its point, or a number without its last digit, is another number.
    void takeOnlyNumbers(QLineEdit& edit)
    {
        edit.setValidator(new QRegularExpressionValidator(QRegularExpression(u"-?[0-9]*"_s), &edit));
        connect(&edit, &QLineEdit::inputRejected, this, [this, &edit] {
            incomplete_.insert(&edit);
            TON_GRESKE();
        });
        connect(&edit, &QLineEdit::textEdited, this, [this, &edit](const QString& typed) {
            if (typed.size() <= 1)
                incomplete_.remove(&edit); // typed anew
        });
    }

    // What is wrong whoever asks; empty = nothing.
    QString fault() const
    {
        if (!incomplete_.isEmpty())
            return u"Upiši broj ponovo, samo cifre. - Type the number again, digits only."_s;
        const QStringList typed = values();
        QString texts;
        for (size_t i = 0; i < inputs_.size(); ++i)
            if (prompt_.fields[i].kind == Field::Kind::Text)
                texts += typed[qsizetype(i)];
        return text::whyUnfit(texts);
    }

    void tryToAccept()
    {
        QString refused = fault();
        if (refused.isEmpty() && prompt_.refuse)
            refused = prompt_.refuse(values());
        if (refused.isEmpty() && prompt_.store)
            refused = prompt_.store(values());
        if (refused.isEmpty())
            return finish(1);
        wrong_->setText(files::withPathsShown(refused));
        wrong_->show();
        const bool typing = std::ranges::find(inputs_, focusWidget()) != inputs_.end();
        enter(typing ? focusWidget() : inputs_.front());
    }

    const Prompt& prompt_;
    std::vector<QWidget*> inputs_;
    QSet<const QLineEdit*> incomplete_; // numbers of which a key was not taken
    QLabel* wrong_ = nullptr;
};

} // namespace

std::optional<QStringList> showPrompt(const Prompt& prompt)
{
    const Box<PromptWindow> window(new PromptWindow(prompt));
    if (!window->run())
        return {};
    return window->values();
}

std::optional<QDate> showCalendar(QDate start)
{
    const Box<CalendarWindow> window(new CalendarWindow(start));
    if (!window->run())
        return {};
    return window->date();
}

} // namespace boxes
