#include "platform/windows/form.h"

#include "platform/windows/browse.h"
#include "platform/windows/form_items.h"
#include "platform/windows/look/palette.h"
#include "platform/windows/look/pictures.h"
#include "platform/windows/modal/modal.h"
#include "platform/windows/modal/typed_field.h"
#include "platform/windows/tree.h"

#include <QAbstractButton>
#include <QContextMenuEvent>
#include <QMenuBar>
#include <QPainter>
#include <QPlainTextEdit>
#include <QRadioButton>
#include <QScreen>

#include <algorithm>
#include <cmath>

namespace windows {

namespace {

constexpr double cellWidth = 7;
constexpr double cellHeight = 20;
constexpr double smallestScale = 0.75; // below that 9-point texts can no longer be read

// The drawing area: items stand on it, over a colour or a picture.
class Area : public QWidget {
public:
    using QWidget::QWidget;
    Picture ground;
    std::function<void(QPoint)> menu;

protected:
    void contextMenuEvent(QContextMenuEvent* event) override
    {
        if (menu)
            runAction([&] { menu(event->globalPos()); });
    }

    void paintEvent(QPaintEvent*) override
    {
        if (ground.isNull())
            return;
        QPainter painter(this);
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        painter.drawPixmap(rect(), ground.pixmap(size(), devicePixelRatioF()));
    }
};

bool isTextEditor(const QWidget* widget)
{
    if (!widget || !widget->testAttribute(Qt::WA_InputMethodEnabled))
        return false;
    const QVariant readOnly = widget->property("readOnly");
    return readOnly.isValid() && !readOnly.toBool();
}

} // namespace

Place cells(double row, double column, double width, double height)
{
    return {.row = row, .column = column, .width = width, .height = height};
}

Place pixels(double x, double y, double width, double height)
{
    return {.row = y, .column = x, .width = width, .height = height, .pixels = true};
}

struct Form::Impl {
    // The window outlives its form for a moment, see retire().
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

    explicit Impl(FormOptions wishes) : options(std::move(wishes)), window(new Window), area(new Area(window))
    {
        window->form = this;
        window->setWindowFlags(Qt::Window | Qt::WindowTitleHint | Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint
                               | (options.resizable ? Qt::WindowMinMaxButtonsHint : Qt::WindowMinimizeButtonHint));
        QPalette look = window->palette();
        look.setColor(QPalette::Window, colour(options.colour.ground));
        look.setColor(QPalette::WindowText, textColour(options.colour));
        area->setPalette(look);
        area->setAutoFillBackground(true);
        area->menu = options.menu;
        if (!options.picture.isEmpty())
            area->ground = picture(options.picture);
    }

    ~Impl()
    {
        for (const QPointer<QWidget>& view : lent)
            if (view)
                view->setParent(nullptr);
        window->form = nullptr;
        delete area;
        delete menu;
        retire(window);
    }

    FormDefaults defaults(const QString& font, const Place& at) const
    {
        const int inside = at.inside;
        return {font, [this, inside] {
                    for (int i = inside; i >= 0; i = items[size_t(i)]->at.inside)
                        if (const int ground = items[size_t(i)]->ground(); ground != windowGround)
                            return ground;
                    return options.colour.ground;
                }};
    }

    Item add(std::unique_ptr<FormItem> item)
    {
        items.push_back(std::move(item));
        if (window->isRunning()) {
            items.back()->refresh();
            if (QWidget* widget = items.back()->widget())
                widget->show();
            arrange();
        }
        return Item(items.size()) - 1;
    }

    // -- places

    // Where an item stands at scale 1, counted from the drawing area's own corner.
    QRectF designPlace(const FormItem& item) const
    {
        const Place& at = item.at;
        const double x = at.pixels ? 1 : cellWidth;
        const double y = at.pixels ? 1 : cellHeight;
        QPointF corner(at.column * x, at.row * y);
        if (at.inside >= 0 && at.inside < int(items.size()))
            corner += designPlace(*items[size_t(at.inside)]).topLeft();
        QSizeF size(at.width * x, at.height * y);
        if (size.width() <= 0 || size.height() <= 0) {
            const QSizeF natural = item.naturalSize(1);
            size = {size.width() > 0 ? size.width() : natural.width(),
                    size.height() > 0 ? size.height() : natural.height()};
        }
        return {corner, size};
    }

    // Negative rows move everything down; items that reach beyond the wished size make the window larger.
    QRectF designArea() const
    {
        QRectF all(0, 0, options.width > 0 ? options.width : options.cellsWide * cellWidth,
                   options.height > 0 ? options.height : options.cellsHigh * cellHeight);
        const bool free = all.isEmpty();
        for (const auto& item : items)
            if (item->widget() && !item->widget()->isHidden())
                all |= designPlace(*item).adjusted(0, 0, free ? cellWidth : 0, free ? cellHeight / 2 : 0);
        return all;
    }

    int menuHeight() const { return menu ? menu->sizeHint().height() : 0; }

    void arrange()
    {
        if (menu)
            menu->setGeometry(0, 0, window->width(), menuHeight());
        area->setGeometry(0, menuHeight(), window->width(), std::max(0, window->height() - menuHeight()));
        if (design.isEmpty())
            return;
        const double across = area->width() / design.width();
        const double down = area->height() / design.height();
        const double scale = std::min(across, down);
        std::vector<QRect> places(items.size());
        for (size_t i = 0; i < items.size(); ++i) {
            const FormItem& item = *items[i];
            QRectF place = designPlace(item).translated(-design.topLeft());
            place = {place.x() * across, place.y() * down, place.width() * across, place.height() * down};
            const QSizeF natural = item.at.width <= 0 || item.at.height <= 0 ? item.naturalSize(scale) : QSizeF();
            if (item.at.width <= 0)
                place.setWidth(natural.width());
            if (item.at.height <= 0)
                place.setHeight(natural.height());
            const QPoint from(int(std::lround(place.left())), int(std::lround(place.top())));
            places[i] = QRect(from, QPoint(int(std::lround(place.right())) - 1, int(std::lround(place.bottom())) - 1));
        }
        for (size_t i = 0; i < items.size(); ++i) {
            QWidget* widget = items[i]->widget();
            if (!widget)
                continue;
            if (items[i]->at.width <= 0)
                keepFromNeighbours(i, places);
            widget->setGeometry(places[i]);
            items[i]->setScale(scale);
        }
    }

    // A text without a size of its own ends where the next item begins, and shrinks if it must.
    void keepFromNeighbours(size_t which, std::vector<QRect>& places) const
    {
        QRect& place = places[which];
        int end = area->width();
        for (size_t i = 0; i < items.size(); ++i) {
            const QRect& other = places[i];
            if (i != which && items[i]->widget() && !items[i]->widget()->isHidden() && !items[i]->isGround()
                && other.left() > place.left() && other.top() < place.bottom() - 2 && other.bottom() > place.top() + 2)
                end = std::min(end, other.left());
        }
        if (place.right() >= end)
            place.setRight(std::max(place.left(), end - 1));
    }

    void giveSize()
    {
        design = designArea();
        const QSizeF room = QSizeF(window->screen()->availableSize()) - QSizeF(8, 36 + menuHeight()); // window frame
        const double scale = std::min({1.0, room.width() / design.width(), room.height() / design.height()});
        const auto sized = [&](double by) { return (design.size() * by).toSize() + QSize(0, menuHeight()); };
        window->setMinimumSize(sized(std::min(scale, smallestScale)));
        if (options.resizable)
            window->resize(sized(scale));
        else
            window->setFixedSize(sized(scale));
        if (options.maximized)
            window->setWindowState(Qt::WindowMaximized);
    }

    // -- values

    void refresh()
    {
        for (const Action& read : beforeRefresh)
            read();
        window->setWindowTitle(options.title());
        for (const auto& item : items)
            item->refresh();
        if (window->isRunning())
            arrange(); // texts without a size may have grown
    }

    void refreshChoices() const
    {
        for (const auto& item : items)
            if (qobject_cast<QRadioButton*>(item->widget()))
                item->refresh();
    }

    void focusFirst() const
    {
        const auto focusable = [](const QWidget* widget) {
            return widget && !widget->isHidden() && widget->isEnabled() && widget->focusPolicy() & Qt::TabFocus;
        };
        QWidget* first = firstFocus >= 0 ? items.at(size_t(firstFocus))->widget() : nullptr;
        for (size_t i = 0; i < items.size() && !first; ++i)
            if (isField(items[i]->widget()) && focusable(items[i]->widget()))
                first = items[i]->widget();
        for (size_t i = 0; i < items.size() && !first; ++i)
            if (focusable(items[i]->widget()))
                first = items[i]->widget();
        if (first)
            first->setFocus(Qt::TabFocusReason);
    }

    QString buttonFont() const { return options.buttonFont.isEmpty() ? options.labelFont : options.buttonFont; }

    void tryToClose()
    {
        const QPointer<Window> alive = window;
        bool close = false;
        runAction([&] { close = !options.mayClose || options.mayClose(); });
        if (alive && close)
            alive->end();
    }

    // -- keys

    const FormItem* buttonFor(const QKeyEvent& event, bool editing) const
    {
        const bool text = editing && belongsToText(event);
        for (const auto& item : items) {
            const Button* button = item->button();
            if (button && button->action && button->keys.matches(event) && (!text || button->keysWhileEditing)
                && button->enabled() && !button->hidden())
                return item.get();
        }
        return nullptr;
    }

    bool hasKey(const QKeyEvent& event) const
    {
        return std::any_of(items.begin(), items.end(), [&](const auto& item) {
            return item->button() && item->button()->keys.matches(event);
        });
    }

    static void press(const FormItem& item)
    {
        const Action action = item.button()->action; // the form may be gone when it returns
        runAction(action);
    }

    bool keyPressed(QKeyEvent& event)
    {
        bool done = false;
        guarded([&] { done = handleKey(event); });
        return done;
    }

    bool handleKey(QKeyEvent& event)
    {
        QWidget* focus = window->focusWidget();
        const bool editing = isTextEditor(focus);
        const bool escape = event.key() == Qt::Key_Escape && !event.modifiers();
        if (auto* field = dynamic_cast<TypedField*>(focus); escape && field && field->restoreOld())
            return true;
        if (const FormItem* item = buttonFor(event, editing)) {
            press(*item);
            return true;
        }
        if (escape && !hasKey(event)) {
            tryToClose();
            return true;
        }
        return moveFocus(event, focus);
    }

    bool moveFocus(const QKeyEvent& event, QWidget* focus)
    {
        const Qt::KeyboardModifiers held = event.modifiers() & ~Qt::KeypadModifier;
        const bool tab = event.key() == Qt::Key_Tab && !held;
        const bool backTab = event.key() == Qt::Key_Backtab;
        const bool field = dynamic_cast<TypedField*>(focus) && isField(focus) && !held; // lists keep their keys
        const bool next = event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter || event.key() == Qt::Key_Down;
        const bool before = event.key() == Qt::Key_Up;
        if (!tab && !backTab && !(field && (next || before)))
            return false;
        if (!storeTypedField())
            return true;
        if (window->focusWidget() == focus) { // else the field's action has chosen where to go on
            if (tab || backTab)
                window->focusNextPrevChild(tab);
            else
                goToField(focus, next);
        }
        return true;
    }

    static bool isField(const QWidget* widget)
    {
        return widget && !qobject_cast<const QAbstractButton*>(widget) && !qobject_cast<const QPlainTextEdit*>(widget);
    }

    // Enter and Down walk the fields, past buttons that stand beside them; behind the last field comes a button.
    void goToField(QWidget* from, bool forward)
    {
        const auto count = int(items.size());
        int at = 0;
        while (at < count && items[size_t(at)]->widget() != from)
            ++at;
        const auto takesFocus = [&](int i) {
            const QWidget* widget = items[size_t(i)]->widget();
            return widget && widget->isVisible() && widget->isEnabled() && widget->focusPolicy() & Qt::TabFocus;
        };
        const int step = forward ? 1 : -1;
        for (int i = at + step; i >= 0 && i < count; i += step)
            if (takesFocus(i) && isField(items[size_t(i)]->widget()))
                return items[size_t(i)]->widget()->setFocus(Qt::TabFocusReason);
        if (!forward)
            return;
        for (int i = at + 1; i < count; ++i)
            if (takesFocus(i))
                return items[size_t(i)]->widget()->setFocus(Qt::TabFocusReason);
        for (int i = 0; i < at; ++i)
            if (takesFocus(i) && isField(items[size_t(i)]->widget()))
                return items[size_t(i)]->widget()->setFocus(Qt::TabFocusReason);
    }

    bool mousePressed(QWidget& on)
    {
        QWidget* field = window->focusWidget();
        bool stored = true;
        if (field && &on != field && !field->isAncestorOf(&on))
            guarded([&] { stored = false; stored = storeTypedField(); });
        return !stored;
    }

    FormOptions options;
    Window* window;
    Area* area;
    QMenuBar* menu = nullptr;
    std::vector<std::unique_ptr<FormItem>> items;
    std::vector<QPointer<QWidget>> lent; // views that belong to the screen
    std::vector<Action> beforeRefresh;
    QRectF design;
    Item firstFocus = -1;
};

// -- the form

Form::Form(FormOptions options) : impl_(std::make_unique<Impl>(std::move(options))) {}

Form::~Form() = default;

Item Form::add(Label item)
{
    return impl_->add(makeItem(item, *impl_->area, impl_->defaults(impl_->options.labelFont, item.at)));
}

Item Form::add(Frame item)
{
    return impl_->add(makeItem(item, *impl_->area, impl_->defaults(impl_->options.labelFont, item.at)));
}

Item Form::add(Image item)
{
    return impl_->add(makeItem(item, *impl_->area));
}

Item Form::add(Button item)
{
    return impl_->add(makeItem(item, *impl_->area, impl_->defaults(impl_->buttonFont(), item.at)));
}

Item Form::add(Toolbar bar)
{
    const Item handle = impl_->add(makeItem(bar, *impl_->area));
    const double gapAcross = bar.at.pixels ? 2 : 2 / cellWidth;
    const double gapDown = bar.at.pixels ? 2 : 2 / cellHeight;
    double width = bar.buttonWidth;
    if (width <= 0 && !bar.buttons.empty())
        width = bar.at.width / double(bar.buttons.size());
    double left = 0;
    for (Button button : bar.buttons) {
        const double own = button.at.width > 0 ? button.at.width : width;
        button.at = {.row = gapDown, .column = left + gapAcross / 2, .width = own - gapAcross,
                     .height = bar.at.height - 2 * gapDown, .pixels = bar.at.pixels, .inside = handle};
        left += own;
        if (button.font.isEmpty())
            button.font = bar.font;
        button.hidden = [bar = bar.hidden, own = button.hidden] { return bar() || own(); };
        impl_->add(makeItem(button, *impl_->area, impl_->defaults(impl_->buttonFont(), button.at), true));
    }
    return handle;
}

Item Form::add(Entry item)
{
    item.locked = [this, own = item.locked] { return impl_->options.locked() || own(); };
    return impl_->add(makeItem(item, *impl_->area, impl_->defaults(impl_->options.entryFont, item.at)));
}

Item Form::add(Memo item)
{
    item.locked = [this, own = item.locked] { return impl_->options.locked() || own(); };
    return impl_->add(makeItem(item, *impl_->area, impl_->defaults(impl_->options.entryFont, item.at)));
}

Item Form::add(CheckBox item)
{
    item.enabled = [this, own = item.enabled] { return !impl_->options.locked() && own(); };
    return impl_->add(makeItem(item, *impl_->area, impl_->defaults(impl_->options.labelFont, item.at)));
}

Item Form::add(Choice item)
{
    return impl_->add(makeItem(item, *impl_->area, impl_->defaults(impl_->options.labelFont, item.at),
                               [this] { impl_->refreshChoices(); }));
}

Item Form::add(Place at, BrowseView& browse)
{
    lend(browse);
    browse.setParent(impl_->area);
    return impl_->add(std::make_unique<ViewItem<BrowseView>>(at, browse));
}

Item Form::add(Place at, TreeView& tree)
{
    lend(tree);
    tree.setParent(impl_->area);
    return impl_->add(std::make_unique<ViewItem<TreeView>>(at, tree));
}

Item Form::add(Place at, QWidget* widget)
{
    widget->setParent(impl_->area);
    return impl_->add(std::make_unique<FormItem>(at, widget));
}

void Form::lend(QWidget& view)
{
    impl_->lent.emplace_back(&view);
}

void Form::beforeRefresh(Action read)
{
    impl_->beforeRefresh.push_back(std::move(read));
}

void Form::run()
{
    Impl& form = *impl_;
    form.refresh();
    form.giveSize();
    form.arrange();
    form.focusFirst();
    form.window->run(form.options.owner ? form.options.owner : top(), [&] {
        if (form.options.shown)
            runAction([&] { form.options.shown(*this); });
    });
}

void Form::close()
{
    if (storeTypedField())
        impl_->tryToClose();
}

void Form::refresh()
{
    impl_->refresh();
}

void Form::refresh(Item item)
{
    for (const Action& read : impl_->beforeRefresh)
        read();
    impl_->items.at(size_t(item))->refresh();
}

void Form::focus(Item item)
{
    if (!impl_->window->isRunning())
        impl_->firstFocus = item;
    else if (QWidget* widget = impl_->items.at(size_t(item))->widget(); widget && storeTypedField())
        widget->setFocus(Qt::OtherFocusReason);
}

void Form::press(Item button)
{
    const FormItem& item = *impl_->items.at(size_t(button));
    if (item.button() && item.button()->action && item.button()->enabled())
        Impl::press(item);
}

QMenuBar* Form::menuBar()
{
    if (!impl_->menu) {
        impl_->menu = new QMenuBar(impl_->window);
        impl_->menu->setNativeMenuBar(false);
    }
    return impl_->menu;
}

QWidget* Form::window() const
{
    return impl_->window->isRunning() ? impl_->window : nullptr;
}

QRect Form::place(Item item) const
{
    const QWidget* widget = impl_->items.at(size_t(item))->widget();
    return widget ? QRect(widget->mapToGlobal(QPoint()), widget->size()) : QRect();
}

QWidget* Form::top()
{
    return ModalWindow::top();
}

} // namespace windows
