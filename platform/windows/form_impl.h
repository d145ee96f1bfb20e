// The inside of a form: its window, its items, and how they take their places, values and keys.
#pragma once

#include "platform/look/pictures.h"
#include "platform/modal/modal.h"
#include "platform/modal/typed_field.h"
#include "platform/windows/form.h"
#include "platform/windows/form_items.h"

#include <QPointer>

#include <memory>
#include <vector>

class QMenuBar;

namespace windows {

// The drawing area: items stand on it, over a colour or a picture.
class FormArea : public QWidget {
public:
    using QWidget::QWidget;
    Picture ground;
    std::function<void(QPoint)> menu;

protected:
    void contextMenuEvent(QContextMenuEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
};

struct Form::Impl {
    // Outlives its form for a moment, see retire().
    class Window : public ModalWindow {
    public:
        Impl* form = nullptr;
        using QWidget::focusNextPrevChild;

    protected:
        void tryToClose() override { form ? form->tryToClose() : end(); }
        bool keyPressed(QKeyEvent& event) override { return form && form->keyPressed(event); }
        bool mousePressed(QWidget& on) override { return form && form->mousePressed(on); }
        void resizeEvent(QResizeEvent*) override
        {
            if (form)
                form->arrange();
        }
    };

    explicit Impl(FormOptions wishes);
    ~Impl();

    FormDefaults defaults(const QString& font, const Place& at) const;
    QString buttonFont() const { return options.buttonFont.isEmpty() ? options.labelFont : options.buttonFont; }
    Item add(std::unique_ptr<FormItem> item);
    void refresh();
    void refreshChoices() const;
    void tryToClose();

    // form_places.cpp
    void giveSize(); // as the window opens
    void arrange();  // whenever it changes
    void widenForLists(int most);
    bool isCard() const; // fields and their labels, and nothing that gains from being wide
    QRectF designPlace(const FormItem& item) const;
    QRectF designArea() const;
    void keepFromNeighbours(size_t which, std::vector<QRect>& places) const;
    int menuHeight() const;

    // form_keys.cpp
    void focusFirst() const;
    bool keyPressed(QKeyEvent& event);
    bool mousePressed(QWidget& on);
    static void press(const FormItem& item);
    bool handleKey(QKeyEvent& event);
    void dropTyped() const; // for Cancel
    const FormItem* buttonFor(const QKeyEvent& event, bool editing) const;
    bool moveFocus(const QKeyEvent& event, QWidget* focus);
    void goToField(const QWidget* from, bool forward) const;
    void chooseNext(const QWidget* from, bool forward) const;

    FormOptions options;
    Window* window;
    FormArea* area;
    QMenuBar* menu = nullptr;
    std::vector<std::unique_ptr<FormItem>> items;
    std::vector<QPointer<QWidget>> lent; // views that belong to the screen
    std::vector<Action> beforeRefresh;
    QRectF design; // the drawing area at scale 1
    Item firstFocus = -1;
};

} // namespace windows
