#include "platform/look/fonts.h"
#include "platform/text/literals.h"
#include "platform/windows/browse.h"
#include "platform/windows/entry_field.h"
#include "platform/windows/face_button.h"
#include "platform/windows/form_items.h"
#include "platform/windows/memo_field.h"

#include <QCheckBox>
#include <QFontMetricsF>
#include <QRadioButton>

#include <cmath>

namespace windows {

namespace {

class ButtonItem : public FormItem {
public:
    ButtonItem(const Button& item, QWidget& area, const FormDefaults& form, bool inToolbar)
        : FormItem(item.at, hasFace(item, inToolbar) ? new FaceButton(&area) : nullptr), item_(item),
          font_(item.font.isEmpty() ? form.font : item.font), face_(static_cast<FaceButton*>(widget()))
    {
        if (item_.picture == QLatin1String("b_hlp"))
            item_.keys.add("F1");
        if (item_.picture == QLatin1String("b_end"))
            item_.keys.add("Esc");
        if (!face_)
            return;
        face_->setPictureName(item_.picture);
        face_->setPlain(!item_.action);
        face_->setLeft(item_.left);
        if (inToolbar) {
            face_->setFocusPolicy(Qt::NoFocus); // work goes on in the list or field where it was
            face_->ignoreDoubleClick();         // it would add or delete two rows
        }
        QObject::connect(face_, &QPushButton::clicked, face_, [this] {
            if (!item_.action)
                return;
            const QPointer<FaceButton> button = face_;
            runAction([this, button] {
                if (!item_.enabled())
                    return refresh(); // the rule has changed since it was drawn
                const bool isBesideList =
                    dynamic_cast<BrowseView*>(button->window()->focusWidget()); // keys go on there
                if (button->focusPolicy() != Qt::NoFocus && !isBesideList)
                    button->setFocus();
                const Action action = item_.action; // the form may be gone when it returns
                action();
            });
        });
    }

    void refresh() override
    {
        if (!face_)
            return;
        face_->setCaption(captionText(item_.caption()));
        face_->setColours(item_.colour());
        face_->setEnabled(item_.enabled());
        face_->setHidden(item_.hidden());
        face_->setToolTip(hint());
    }

    QSizeF naturalSize(double scale) const override
    {
        return face_ ? textSize(suiteFont(font_, scale), face_->caption()) + QSizeF(16, 6) : QSizeF();
    }

    void setScale(double scale) override
    {
        if (face_)
            face_->setBaseFont(suiteFont(font_, scale),
                               suiteFont(item_.focusedFont.isEmpty() ? font_ : item_.focusedFont, scale));
    }

    const Button* button() const override { return &item_; }

private:
    // A button without a size, or one too narrow to be seen, carries only its key.
    static bool hasFace(const Button& item, bool inToolbar)
    {
        return inToolbar || item.at.width >= (item.at.pixels ? 4 : 0.5);
    }

    // Names the key too, unless the text does so itself, in whatever spelling: "[INSERT]", "[Alt]+[O]".
    QString hint() const
    {
        const QString text = item_.tooltip();
        const QString key = item_.keys.name();
        return text.trimmed().isEmpty() || key.isEmpty() || text.contains(u'[')
                   ? tooltipText(text)
                   : tooltipText(text.trimmed() + u"  ("_s + key + u')');
    }

    Button item_;
    QString font_;
    FaceButton* face_;
};

class EntryItem : public FormItem {
public:
    EntryItem(const Entry& item, QWidget& area, const FormDefaults& form)
        : FormItem(item.at, new EntryField(item, &area)), font_(item.font.isEmpty() ? form.font : item.font),
          field_(*static_cast<EntryField*>(widget()))
    {
    }

    void refresh() override { field_.refresh(); }

    QSizeF naturalSize(double scale) const override
    {
        const double digit = QFontMetricsF(suiteFont(font_, scale)).horizontalAdvance(u'0');
        return {std::ceil(digit * std::max(1, field_.characters())) + 10, std::round(cellHeight * scale)};
    }

    void setScale(double scale) override { field_.setBaseFont(suiteFont(font_, scale)); }
    QRect inner(const QRect& place) const override
    {
        return place.adjusted(0, 0, 0, -1);
    } // fields in rows do not touch

private:
    QString font_;
    EntryField& field_;
};

class MemoItem : public FormItem {
public:
    MemoItem(const Memo& item, QWidget& area, const FormDefaults& form)
        : FormItem(item.at, new MemoField(item, &area)), font_(item.font.isEmpty() ? form.font : item.font),
          field_(*static_cast<MemoField*>(widget()))
    {
    }

    void refresh() override { field_.refresh(); }
    QSizeF naturalSize(double scale) const override { return QSizeF(280, 80) * scale; }
    void setScale(double scale) override { field_.setFont(suiteFont(font_, scale)); }

private:
    QString font_;
    MemoField& field_;
};

// A check or radio button: its caption shrinks to the place beside the mark.
class MarkItem : public FormItem {
public:
    MarkItem(Place place, QAbstractButton* button, const Live<QString>& caption, const QString& font)
        : FormItem(place, button), caption_(caption), font_(font), button_(*button)
    {
    }

    void refresh() override
    {
        caption = captionText(caption_());
        button_.setText(QString(caption).replace(u'&', u"&&"_s));
        button_.setAccessibleName(caption);
    }

    QSizeF naturalSize(double scale) const override
    {
        const QSizeF text = textSize(suiteFont(font_, scale), caption);
        return {text.width() + markWidth, std::max(text.height(), std::floor(cellHeight * scale))};
    }

    void setScale(double scale) override
    {
        const QSizeF room(button_.width() - markWidth, button_.height());
        button_.setFont(fitted(suiteFont(font_, scale), caption, room));
    }

protected:
    static constexpr int markWidth = 24;
    QString caption;

private:
    Live<QString> caption_;
    QString font_;
    QAbstractButton& button_;
};

class CheckItem : public MarkItem {
public:
    CheckItem(const CheckBox& item, QWidget& area, const FormDefaults& form)
        : MarkItem(item.at, new QCheckBox(&area), item.caption, form.font), item_(item),
          box_(*static_cast<QCheckBox*>(widget()))
    {
        box_.setFocusPolicy(Qt::TabFocus);
        QObject::connect(&box_, &QCheckBox::clicked, &box_, [this](bool on) {
            const QPointer<QCheckBox> box = &box_;
            runAction([this, on] { item_.store(on); });
            if (box)
                guarded([this] { refresh(); }); // a refused value elsewhere leaves it as it was
        });
    }

    void refresh() override
    {
        MarkItem::refresh();
        box_.setChecked(item_.read && item_.read());
    }

private:
    CheckBox item_;
    QCheckBox& box_;
};

class ChoiceItem : public MarkItem {
public:
    ChoiceItem(const Choice& item, QWidget& area, const FormDefaults& form, const std::function<void()>& refreshGroup)
        : MarkItem(item.at, new QRadioButton(&area), item.caption, item.font.isEmpty() ? form.font : item.font),
          item_(item), button_(*static_cast<QRadioButton*>(widget()))
    {
        button_.setAutoExclusive(false); // the value decides which one is set, and it may be none
        button_.setFocusPolicy(Qt::TabFocus);
        button_.setToolTip(tooltipText(item.tooltip));
        QObject::connect(&button_, &QRadioButton::clicked, &button_, [this, refreshGroup] {
            const QPointer<QRadioButton> button = &button_;
            runAction([this, refreshGroup] {
                item_.store(item_.value);
                refreshGroup();
                if (item_.chosen)
                    item_.chosen();
            });
            if (button)
                guarded([this] { refresh(); });
        });
    }

    void refresh() override
    {
        MarkItem::refresh();
        button_.setChecked(item_.read && item_.read() == item_.value);
    }

private:
    Choice item_;
    QRadioButton& button_;
};

} // namespace

std::unique_ptr<FormItem> makeItem(const Button& item, QWidget& area, const FormDefaults& form, bool inToolbar)
{
    return std::make_unique<ButtonItem>(item, area, form, inToolbar);
}

std::unique_ptr<FormItem> makeItem(const Entry& item, QWidget& area, const FormDefaults& form)
{
    return std::make_unique<EntryItem>(item, area, form);
}

std::unique_ptr<FormItem> makeItem(const Memo& item, QWidget& area, const FormDefaults& form)
{
    return std::make_unique<MemoItem>(item, area, form);
}

std::unique_ptr<FormItem> makeItem(const CheckBox& item, QWidget& area, const FormDefaults& form)
{
    return std::make_unique<CheckItem>(item, area, form);
}

std::unique_ptr<FormItem> makeItem(const Choice& item, QWidget& area, const FormDefaults& form,
                                   const std::function<void()>& refreshGroup)
{
    return std::make_unique<ChoiceItem>(item, area, form, refreshGroup);
}

} // namespace windows
