#include "tools/reminder/edit_dialog.h"

#include "platform/boxes/boxes.h"
#include "platform/dates/date_field.h"
#include "platform/dates/user_dates.h"
#include "platform/text/clock.h"
#include "tools/desk/tool_window.h"
#include "tools/reminder/occurrences.h"
#include "tools/reminder/texts.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDialog>
#include <QFileInfo>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QSpinBox>

namespace reminder {
namespace {

constexpr int labelWidth = 140;

class EditDialog : public QDialog {
public:
    EditDialog(const ReminderEntry& entry, const Editing& editing)
        : QDialog(&editing.owner), entry(entry), editing_(editing), texts_(editing.texts)
    {
        setWindowTitle(u" "_s); // Qt would put the program's name in place of an empty one
        auto* rows = new QVBoxLayout(this);
        rows->setSizeConstraint(QLayout::SetFixedSize);
        addTexts(*rows);
        addDates(frameIn(*rows));
        addAlarm(frameIn(*rows));
        addButtons(*rows);

        connect(count_, &QSpinBox::valueChanged, this, [this] { enableFields(); });
        connect(unit_, &QComboBox::currentIndexChanged, this, [this] { enableFields(); });
        connect(specificDay_, &QCheckBox::toggled, this, [this] { enableFields(); });
        enableFields();
        desk::addKey(*this, "F1", editing.help);
        text_->setFocus();

        const QRect owner = editing.owner.frameGeometry();
        const int spare = std::max(30, (editing.textColumnWidth - sizeHint().width()) / 2);
        desk::placeOnScreen(*this,
                            {QPoint(owner.right() - editing.textColumnWidth + spare, owner.top() + 100), sizeHint()});
    }

    void setVisible(bool isVisible) override
    {
        QDialog::setVisible(isVisible); // marks all of the text, as a step by Tab would
        if (isVisible && !entry.Text.isEmpty())
            text_->end(false);
    }

    void accept() override
    {
        const Day day = desk::dayOf(date_->date());
        if (text_->text().trimmed().isEmpty() || text_->text() == texts_[say::Notes])
            return refuse(texts_[say::NoText], *text_);
        if (day == 0)
            return refuse(texts_.either(u"There is no such date"_s, u"Takav datum ne postoji"_s), *date_);
        if (count_->value() == 0 && day < desk::dayOf(text::today()) && !editing_.settings.AllowPast)
            return refuse(texts_[say::DateHasPassed], *date_);
        const bool hasRule = week_->isEnabled();
        entry = {.BaseDate = day,
                 .RepeatCount = count_->value(),
                 .RepeatUnit = count_->value() > 0 ? repeatSteps[unit_->currentIndex()].unit : QChar(u' '),
                 .Sound = sound_->currentIndex(),
                 .GroupMark = asField(group_->text()),
                 .Text = asField(text_->text()),
                 .LaunchText = asField(launch_->text()),
                 .DoneUntil = entry.DoneUntil,
                 .AdvanceDays = advance_->value(),
                 .Weekday = hasRule ? weekday_->currentIndex() : -1,
                 .WeekOfMonth = hasRule ? week_->currentIndex() + 1 : 0,
                 .id = entry.id};
        QDialog::accept();
    }

    ReminderEntry entry;

private:
    void refuse(const QString& message, QLineEdit& field)
    {
        boxes::ALERTBOX({.owner = this,
                         .text = message,
                         .buttons = QStringList{u"  %1  "_s.arg(texts_[say::Ok])},
                         .icon = boxes::icons::warning,
                         .title = texts_[say::Error],
                         .font = u"H"_s});
        field.setFocus();
        field.selectAll();
    }

    void enableFields()
    {
        unit_->setEnabled(count_->value() > 0);
        specificDay_->setEnabled(unit_->isEnabled() && repeatSteps[unit_->currentIndex()].months != 0);
        week_->setEnabled(specificDay_->isEnabled() && specificDay_->isChecked());
        weekday_->setEnabled(week_->isEnabled());
    }

    static QGridLayout& frameIn(QVBoxLayout& rows)
    {
        auto* frame = new QFrame;
        frame->setFrameShape(QFrame::StyledPanel);
        rows.addWidget(frame);
        auto* grid = new QGridLayout(frame);
        grid->setColumnMinimumWidth(0, labelWidth);
        grid->setColumnMinimumWidth(2, 110);
        grid->setColumnStretch(2, 1);
        return *grid;
    }

    void addLabel(QGridLayout& grid, int row, int text) const
    {
        grid.addWidget(new QLabel(texts_[text] + u':'), row, 0, Qt::AlignRight);
    }

    QComboBox* choiceOf(std::initializer_list<int> items, int chosen) const
    {
        auto* box = new QComboBox;
        for (const int item : items)
            box->addItem(texts_[item]);
        box->setCurrentIndex(std::max(0, chosen));
        return box;
    }

    static QSpinBox* countOf(int value)
    {
        auto* box = new QSpinBox;
        box->setRange(0, largestCount);
        box->setValue(value);
        return box;
    }

    void addTexts(QVBoxLayout& rows)
    {
        const auto field = [this](const QString& value, int tip) {
            auto* edit = new QLineEdit(value);
            edit->setToolTip(texts_[tip]);
            return edit;
        };
        group_ = field(entry.GroupMark, say::GroupMark);
        group_->setMaxLength(1);
        group_->setFixedWidth(28);
        connect(group_, &QLineEdit::textEdited, this, [this](const QString& mark) { group_->setText(mark.toUpper()); });
        text_ = field(entry.Text.isEmpty() ? texts_[say::Notes] : entry.Text, say::Notes);
        if (entry.Text.isEmpty())
            text_->selectAll();
        launch_ = field(entry.LaunchText, say::ForStatusBar);
        launch_->setPlaceholderText(texts_[say::ForStatusBar]);
        auto* first = new QHBoxLayout;
        rows.addLayout(first);
        first->addWidget(group_);
        first->addWidget(text_);
        rows.addWidget(launch_);
    }

    void addDates(QGridLayout& grid)
    {
        addLabel(grid, 0, say::Date);
        grid.addWidget(date_ = new dates::DateField(desk::dateOf(entry.BaseDate)), 0, 1, 1, 2);

        addLabel(grid, 1, say::RepeatEvery);
        grid.addWidget(count_ = countOf(entry.RepeatCount), 1, 1);
        unit_ = choiceOf({}, 0);
        for (const RepeatStep& step : repeatSteps) {
            unit_->addItem(texts_[step.name]);
            if (entry.RepeatUnit == step.unit)
                unit_->setCurrentIndex(unit_->count() - 1);
        }
        grid.addWidget(unit_, 1, 2);

        const bool hasRule = entry.Weekday >= 0 && entry.WeekOfMonth != 0;
        specificDay_ = new QCheckBox(texts_[say::SpecificDay] + u": "_s);
        specificDay_->setLayoutDirection(Qt::RightToLeft); // the box after its text
        specificDay_->setChecked(hasRule);
        grid.addWidget(specificDay_, 2, 0);
        week_ = choiceOf({say::First, say::Second, say::Third, say::Fourth, say::Last}, entry.WeekOfMonth - 1);
        grid.addWidget(week_, 2, 1);
        weekday_ = new QComboBox;
        for (int day = Qt::Monday; day <= Qt::Sunday; ++day)
            weekday_->addItem(dates::userLocale().dayName(day));
        weekday_->setCurrentIndex(hasRule ? entry.Weekday : 0);
        grid.addWidget(weekday_, 2, 2);
    }

    void addAlarm(QGridLayout& grid)
    {
        addLabel(grid, 0, say::AdvanceNotice);
        grid.addWidget(advance_ = countOf(entry.AdvanceDays), 0, 1);
        grid.addWidget(new QLabel(texts_[say::Days]), 0, 2);

        addLabel(grid, 1, say::Sound);
        sound_ = choiceOf({say::None, say::Default}, 0);
        if (const QString& file = editing_.settings.SoundFile; !file.isEmpty())
            sound_->addItem(QFileInfo(file).completeBaseName());
        sound_->setCurrentIndex(std::min(entry.Sound, sound_->count() - 1));
        grid.addWidget(sound_, 1, 1, 1, 2);
    }

    void addButtons(QVBoxLayout& rows)
    {
        auto* line = new QHBoxLayout;
        rows.addLayout(line);
        line->addStretch();
        for (const int text : {say::Ok, say::Cancel}) {
            auto* button = new QPushButton(texts_[text]);
            button->setMinimumWidth(100);
            line->addWidget(button);
            button->setDefault(text == say::Ok);
            connect(button, &QPushButton::clicked, this, text == say::Ok ? &QDialog::accept : &QDialog::reject);
        }
        line->addStretch();
    }

    const Editing& editing_;
    const desk::LanguageTable& texts_;
    QLineEdit *group_, *text_, *launch_;
    dates::DateField* date_;
    QSpinBox *count_, *advance_;
    QComboBox *unit_, *week_, *weekday_, *sound_;
    QCheckBox* specificDay_;
};

} // namespace

std::optional<ReminderEntry> edit(const ReminderEntry& entry, const Editing& editing)
{
    EditDialog dialog(entry, editing);
    return dialog.exec() == QDialog::Accepted ? std::optional(dialog.entry) : std::nullopt;
}

} // namespace reminder
