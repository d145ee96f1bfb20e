#include "apps/galvina/controls/dialog.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/language/language.h"

#include <QBoxLayout>
#include <QComboBox>
#include <QLineEdit>
#include <QPushButton>
#include <QSpinBox>
#include <QTabWidget>

#include <limits>

namespace galvina {

namespace {

void focusFirstIn(const QWidget& page)
{
    for (QWidget* field : page.findChildren<QWidget*>()) {
        if ((field->focusPolicy() & Qt::TabFocus) && field->isEnabled() && field->isVisibleTo(&page))
            return field->setFocus(Qt::TabFocusReason);
    }
}

} // namespace

Dialog::Dialog(TFullOptions& options, const QString& name, const QString& title, QWidget* owner)
    : QDialog(owner), options_(options), band_(new QWidget), picture_(new QLabel), heading_(new QLabel),
      description_(new QLabel), body_(new QVBoxLayout), buttons_(new QHBoxLayout)
{
    setObjectName(name);
    setWindowTitle(title);

    heading_->setObjectName(u"lb_caption"_s);
    description_->setObjectName(u"lb_decr"_s);
    enlargeFont(*heading_, 1.4);
    auto* texts = new QVBoxLayout;
    texts->setSpacing(2);
    for (QLabel* label : {heading_, description_}) {
        label->setTextFormat(Qt::PlainText);
        texts->addWidget(label);
    }
    auto* band = new QHBoxLayout(band_);
    band->setContentsMargins(14, 12, 14, 12);
    band->setSpacing(12);
    band->addWidget(picture_);
    band->addLayout(texts, 1);
    band_->setBackgroundRole(QPalette::Base);
    band_->setAutoFillBackground(true);
    band_->hide();

    body_->setContentsMargins(14, 12, 14, 0);
    body_->setSpacing(8);
    buttons_->setContentsMargins(14, 12, 14, 12);
    buttons_->setSpacing(8);
    buttons_->addStretch();

    auto* all = new QVBoxLayout(this);
    all->setContentsMargins({});
    all->setSpacing(0);
    all->addWidget(band_);
    all->addLayout(body_, 1);
    all->addLayout(buttons_);
}

bool Dialog::run()
{
    return exec() == Accepted;
}

void Dialog::setHeading(const QString& heading, const QString& description, const QString& drawing)
{
    heading_->setText(translated(heading));
    description_->setText(translated(description));
    description_->setVisible(!description.isEmpty());
    picture_->setPixmap(icon(drawing).pixmap(36, 36));
    picture_->setVisible(!drawing.isEmpty());
    band_->show();
}

QPushButton* Dialog::addButton(const QString& caption, const std::function<void()>& action)
{
    auto* button = new QPushButton(caption);
    button->setMinimumSize(92, 28);
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, [action] { action(); });
    buttons_->addWidget(button);
    return button;
}

QPushButton* Dialog::addAcceptButton(const QString& caption)
{
    QPushButton* button = addButton(caption, [this] { accept(); });
    button->setDefault(true);
    return button;
}

QPushButton* Dialog::addCancelButton(const QString& caption)
{
    QPushButton* button = addButton(caption, [this] { reject(); });
    button->setAutoDefault(true); // Enter on "Cancel" must not accept
    return button;
}

void Dialog::keep(const QString& key, QAbstractButton& ticked)
{
    ticked.setChecked(loadValue(key, ticked.isChecked()));
    savers_.push_back([this, key, &ticked] { saveValue(key, ticked.isChecked()); });
}

void Dialog::keep(const QString& key, QLineEdit& text)
{
    text.setText(loadValue(key, text.text()));
    savers_.push_back([this, key, &text] { saveValue(key, text.text()); });
}

void Dialog::keep(const QString& key, QSpinBox& number)
{
    number.setValue(loadValue(key, number.value()));
    savers_.push_back([this, key, &number] { saveValue(key, number.value()); });
}

void Dialog::keep(const QString& key, QComboBox& box)
{
    if (box.isEditable())
        return keep(key, *box.lineEdit());
    if (const int index = loadValue(key, -1); index >= 0 && index < box.count())
        box.setCurrentIndex(index);
    savers_.push_back([this, key, &box] { saveValue(key, box.currentIndex()); });
}

void Dialog::keep(const QString& key, QTabWidget& page)
{
    page.setCurrentIndex(loadValue(key, page.currentIndex()));
    savers_.push_back([this, key, &page] { saveValue(key, page.currentIndex()); });
}

void Dialog::keepOverwriteMode(QComboBox& box)
{
    box.addItems(overwriteTexts());
    keep(u"OverWriteMode"_s, box);
}

void Dialog::setVisible(bool visible)
{
    if (visible && !std::exchange(wasShown_, true)) {
        translateWindow(*this);
        restorePlace();
        if (const auto* pages = findChild<QTabWidget*>(); pages && !focusWidget())
            focusFirstIn(*pages->currentWidget()); // what is typed is for the page, not for its tab
    }
    QDialog::setVisible(visible);
}

// Without a stored place the dialog comes up in the middle of its owner.
void Dialog::restorePlace()
{
    constexpr int none = std::numeric_limits<int>::min();
    static constexpr int farthest = 100000;
    const int left = loadValue(u"Left"_s, none);
    const int top = loadValue(u"Top"_s, none);
    if (left == none || top == none)
        return;
    const auto sane = [](int value) { return std::clamp(value, -farthest, farthest); };
    placeOnScreen(
        *this, {sane(left), sane(top), sane(loadValue(u"Width"_s, width())), sane(loadValue(u"Height"_s, height()))});
}

// A place or a tick that could not be stored is worth no box here; the main window tells once, when it closes.
void Dialog::done(int result)
{
    options_.together([this] {
        saveValue(u"Top"_s, geometry().top());
        saveValue(u"Left"_s, geometry().left());
        saveValue(u"Width"_s, width());
        saveValue(u"Height"_s, height());
        for (const auto& save : savers_)
            save();
        Options_Save();
    });
    options_.histories.Combo_Save();
    QDialog::done(result);
}

} // namespace galvina
