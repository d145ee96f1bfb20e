#include "platform/windows/form.h"

#include "platform/modal/typed_field.h"
#include "platform/windows/browse.h"
#include "platform/windows/form_impl.h"
#include "platform/windows/tree.h"

#include <QContextMenuEvent>
#include <QMenuBar>
#include <QPainter>
#include <QRadioButton>

#include <algorithm>

namespace windows {

Place cells(double row, double column, double width, double height)
{
    return {.row = row, .column = column, .width = width, .height = height};
}

Place pixels(double x, double y, double width, double height)
{
    return {.row = y, .column = x, .width = width, .height = height, .pixels = true};
}

void FormArea::contextMenuEvent(QContextMenuEvent* event)
{
    if (menu)
        runAction([&] { menu(event->globalPos()); });
}

void FormArea::paintEvent(QPaintEvent*)
{
    if (ground.isNull())
        return;
    QPainter painter(this);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawPixmap(rect(), ground.pixmap(size(), devicePixelRatioF()));
}

Form::Impl::Impl(FormOptions wishes) : options(std::move(wishes)), window(new Window), area(new FormArea(window))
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

Form::Impl::~Impl()
{
    for (const QPointer<QWidget>& view : lent)
        if (view)
            view->setParent(nullptr);
    window->form = nullptr;
    delete area;
    delete menu;
    retire(window);
}

FormDefaults Form::Impl::defaults(const QString& font, const Place& at) const
{
    const int inside = at.inside;
    return {font, [this, inside] {
                for (int i = inside; i >= 0; i = items[size_t(i)]->at.inside)
                    if (const int ground = items[size_t(i)]->ground(); ground != windowGround)
                        return ground;
                return options.colour.ground;
            }};
}

Item Form::Impl::add(std::unique_ptr<FormItem> item)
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

void Form::Impl::refresh()
{
    for (const Action& read : beforeRefresh)
        read();
    window->setWindowTitle(options.title());
    for (const auto& item : items)
        item->refresh();
    if (window->isRunning())
        arrange(); // texts without a size may have grown
}

void Form::Impl::refreshChoices() const
{
    for (const auto& item : items)
        if (qobject_cast<QRadioButton*>(item->widget()))
            item->refresh();
}

void Form::Impl::tryToClose()
{
    if (std::ranges::any_of(items, [](const auto& item) { return item->isCancel(); }))
        dropTyped(); // the close box is another Cancel; OK has stored it before
    const QPointer<Window> alive = window;
    bool close = false;
    runAction([&] { close = !options.mayClose || options.mayClose(); });
    if (alive && close)
        alive->end();
}

// -- what screens call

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
        button.at = {.row = gapDown,
                     .column = left + gapAcross / 2,
                     .width = own - gapAcross,
                     .height = bar.at.height - 2 * gapDown,
                     .pixels = bar.at.pixels,
                     .inside = handle};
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
    bool readable = false;
    guarded([&] {
        form.refresh();
        readable = true;
    });
    if (!readable)
        return; // the box has shown why
    form.giveSize();
    form.arrange();
    form.focusFirst();
    form.window->run(top(), [&] {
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
    if (!impl_->window->isRunning()) {
        impl_->firstFocus = item;
        return;
    }
    QWidget* widget = impl_->items.at(size_t(item))->widget();
    const bool isInside = widget && widget->isAncestorOf(impl_->window->focusWidget()); // in a cell of the list
    if (widget && !isInside && storeTypedField())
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
    if (!impl_->menu)
        impl_->menu = new QMenuBar(impl_->window);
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
