#include "platform/boxes/prompt_window.h"

#include "platform/boxes/box_window.h"
#include "platform/text/dates.h"
#include "platform/windows/look/fonts.h"
#include "platform/windows/look/palette.h"
#include "platform/windows/look/pictures.h"

#include <QCalendarWidget>
#include <QCheckBox>
#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QRegularExpressionValidator>
#include <QToolButton>
#include <QVBoxLayout>

namespace boxes {
namespace {

class CalendarWindow : public BoxWindow {
public:
    explicit CalendarWindow(QDate start) : BoxWindow(QStringLiteral("Datum"), nullptr)
    {
        auto* layout = new QVBoxLayout(this);
        layout->setSizeConstraint(QLayout::SetFixedSize);
        calendar_ = new QCalendarWidget(this);
        calendar_->setLocale(QLocale(QLocale::Serbian, QLocale::LatinScript, QLocale::Serbia));
        calendar_->setFirstDayOfWeek(Qt::Monday);
        calendar_->setVerticalHeaderFormat(QCalendarWidget::NoVerticalHeader);
        calendar_->setGridVisible(false);
        calendar_->setSelectedDate(start.isValid() ? start : QDate::currentDate());
        layout->addWidget(calendar_);
        calendar_->setFocus();
        connect(calendar_, &QCalendarWidget::activated, this, &QDialog::accept); // Enter or a double click
        connect(calendar_, &QCalendarWidget::clicked, this, &QDialog::accept);
    }

    QDate date() const { return calendar_->selectedDate(); }

private:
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
        wrong_->setStyleSheet(QStringLiteral("color: %1").arg(windows::textColour({.text = 10}).name()));
        wrong_->hide();
        layout->addWidget(wrong_);

        auto* row = new QHBoxLayout;
        row->setSpacing(10);
        row->addStretch();
        accept_ = boxButton(prompt.buttons.value(0, QStringLiteral("  OK  ")), this);
        QPushButton* cancel = boxButton(prompt.buttons.value(1, QStringLiteral("Odustani")), this);
        for (QPushButton* button : {accept_, cancel}) {
            button->setMinimumSize(96, 32);
            row->addWidget(button);
        }
        accept_->setDefault(true);
        connect(accept_, &QPushButton::clicked, this, [this] { finish(); });
        connect(cancel, &QPushButton::clicked, this, &QDialog::reject);
        layout->addSpacing(6);
        layout->addLayout(row);
        setMinimumWidth(std::min(titleWidth(), room().width()));
        if (!inputs_.empty())
            inputs_.front()->setFocus(Qt::TabFocusReason);
    }

    QStringList values() const
    {
        QStringList result;
        for (const QWidget* input : inputs_) {
            if (const auto* tick = qobject_cast<const QCheckBox*>(input))
                result += tick->isChecked() ? QStringLiteral("1") : QString();
            else
                result += qobject_cast<const QLineEdit*>(input)->text();
        }
        return result;
    }

protected:
    // Enter and Down go to the next field, Up to the one before; Enter in the last field accepts.
    bool eventFilter(QObject* input, QEvent* event) override
    {
        if (event->type() != QEvent::KeyPress)
            return false;
        const int key = static_cast<QKeyEvent*>(event)->key();
        const bool enter = key == Qt::Key_Return || key == Qt::Key_Enter;
        if (enter && input == inputs_.back())
            finish();
        else if (enter || key == Qt::Key_Down)
            goOn(true);
        else if (key == Qt::Key_Up)
            goOn(false);
        else
            return false;
        return true;
    }

private:
    void goOn(bool down)
    {
        focusNextPrevChild(down);
        if (auto* edit = qobject_cast<QLineEdit*>(focusWidget()))
            edit->selectAll(); // the first letter replaces the old value
    }

    QLabel* plainLabel(const QString& text)
    {
        auto* label = new QLabel(text, this);
        label->setTextFormat(Qt::PlainText);
        label->setMaximumWidth(room().width() - 60);
        label->setWordWrap(label->sizeHint().width() > label->maximumWidth());
        return label;
    }

    void addField(const Field& field, QGridLayout& grid)
    {
        const int row = grid.rowCount();
        if (field.kind == Field::Kind::Tick) {
            auto* tick = new QCheckBox(QString(field.label).replace(u'&', QStringLiteral("&&")), this);
            tick->setChecked(!field.initial.isEmpty());
            grid.addWidget(tick, row, 0, 1, 2);
            return add(tick);
        }
        auto* edit = new QLineEdit(this);
        edit->setFont(windows::suiteFont(QStringLiteral("10.Courier")));
        edit->setMaxLength(field.width);
        edit->setFixedWidth(std::min(QFontMetrics(edit->font()).horizontalAdvance(u'0') * (field.width + 1) + 16,
                                     room().width() - 200));
        if (field.kind == Field::Kind::Number)
            edit->setValidator(new QRegularExpressionValidator(QRegularExpression(QStringLiteral("-?[0-9]*")), edit));
        if (field.kind == Field::Kind::Secret)
            edit->setEchoMode(QLineEdit::Password);
        if (field.kind == Field::Kind::Date)
            edit->setInputMask(QStringLiteral("00.00.0000"));
        QString initial = field.initial;
        while (initial.endsWith(u' '))
            initial.chop(1);
        edit->setText(initial);
        edit->selectAll();

        auto* label = plainLabel(field.label);
        label->setVisible(!field.label.isEmpty());
        grid.addWidget(label, row, 0);
        auto* place = new QHBoxLayout;
        place->addWidget(edit);
        if (field.kind == Field::Kind::Date) {
            auto* pick = new QToolButton(this);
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

    void add(QWidget* input)
    {
        input->installEventFilter(this);
        inputs_.push_back(input);
    }

    void finish()
    {
        const QString refused = prompt_.refuse ? prompt_.refuse(values()) : QString();
        if (refused.isEmpty())
            return accept();
        wrong_->setText(refused);
        wrong_->show();
        inputs_.front()->setFocus(Qt::TabFocusReason);
    }

    const Prompt& prompt_;
    std::vector<QWidget*> inputs_;
    QLabel* wrong_ = nullptr;
    QPushButton* accept_ = nullptr;
};

} // namespace

std::optional<QStringList> showPrompt(const Prompt& prompt)
{
    PromptWindow window(prompt);
    if (!window.run())
        return {};
    return window.values();
}

std::optional<QDate> showCalendar(QDate start)
{
    CalendarWindow window(start);
    if (!window.run())
        return {};
    return window.date();
}

} // namespace boxes
