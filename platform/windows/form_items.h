// The widgets behind a form's items: each reads its values and rules at a refresh and takes its place when the form is
// arranged.
#pragma once

#include "platform/windows/form.h"

#include <QPointer>
#include <QPushButton>

#include <cmath>

namespace windows {

class FormItem {
public:
    FormItem(Place place, QWidget* widget) : at(place), widget_(widget) {}
    virtual ~FormItem() = default;

    const Place at;
    QWidget* widget() const { return widget_; } // nullptr = nothing to see

    virtual void refresh() {}
    virtual QSizeF naturalSize(double) const { return {}; } // at a scale, where the place has none
    virtual QRect inner(const QRect& place) const { return place; }
    virtual void setScale(double) {}                    // after the widget got its size
    virtual bool isGround() const { return false; }     // others may stand on it
    virtual int ground() const { return windowGround; } // palette number that others stand on, if it has one
    virtual const Button* button() const { return nullptr; }
    bool isCancel() const { return button() && button()->cancels; }

private:
    QPointer<QWidget> widget_;
};

// A list or a tree of the screen's own. A larger window shows more rows, and somewhat larger ones.
template <class View>
class ViewItem : public FormItem {
public:
    ViewItem(const Place& place, View& view) : FormItem(place, &view) {}

    void refresh() override
    {
        if constexpr (requires(View & view) { view.refresh(); }) {
            if (widget())
                static_cast<View*>(widget())->refresh();
        }
    }

    void setScale(double scale) override
    {
        if (widget())
            static_cast<View*>(widget())->setScale(std::sqrt(scale));
    }
};

// What an item takes from its form.
struct FormDefaults {
    QString font;                // for items that name none
    std::function<int()> ground; // palette number of what lies below
};

constexpr double cellWidth = 7;
constexpr double cellHeight = 20;

QString captionText(const QString& text); // ";" breaks the line
QSizeF textSize(const QFont& font, const QString& text);
QString tooltipText(const QString& text); // ";" breaks the line; what looks like markup is text

std::unique_ptr<FormItem> makeItem(const Label& item, QWidget& area, const FormDefaults& form);
std::unique_ptr<FormItem> makeItem(const Frame& item, QWidget& area, const FormDefaults& form);
std::unique_ptr<FormItem> makeItem(const Image& item, QWidget& area);
std::unique_ptr<FormItem> makeItem(const Button& item, QWidget& area, const FormDefaults& form, bool inToolbar = false);
std::unique_ptr<FormItem> makeItem(const Toolbar& item, QWidget& area);
std::unique_ptr<FormItem> makeItem(const Entry& item, QWidget& area, const FormDefaults& form);
std::unique_ptr<FormItem> makeItem(const Memo& item, QWidget& area, const FormDefaults& form);
std::unique_ptr<FormItem> makeItem(const CheckBox& item, QWidget& area, const FormDefaults& form);
std::unique_ptr<FormItem> makeItem(const Choice& item, QWidget& area, const FormDefaults& form,
                                   const std::function<void()>& refreshGroup);

} // namespace windows
