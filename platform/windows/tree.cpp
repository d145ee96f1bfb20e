#include "platform/windows/tree.h"

#include "platform/look/fonts.h"
#include "platform/look/palette.h"
#include "platform/look/pictures.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"

#include <QHBoxLayout>
#include <QHash>
#include <QHeaderView>
#include <QKeyEvent>
#include <QPainter>
#include <QTreeWidget>

namespace windows {

namespace {

constexpr int numberRole = Qt::UserRole;
constexpr int pictureSize = 20;
const QColor lines(0xa9, 0xb4, 0xc4);

} // namespace

// The widget inside: it draws the lines between the nodes and leaves every key to the tree around it.
class TreeView::Branches : public QTreeWidget {
public:
    Branches()
    {
        setHeaderHidden(true);
        setUniformRowHeights(true);
        setExpandsOnDoubleClick(false); // a double click selects
        setIndentation(24);
        setScale(1);
        header()->setStretchLastSection(false);
        header()->setSectionResizeMode(QHeaderView::ResizeToContents);
        QPalette colours = palette();
        colours.setColor(QPalette::Active, QPalette::Highlight, QColor(0xcf, 0xe0, 0xfa));
        colours.setColor(QPalette::Inactive, QPalette::Highlight, QColor(0xe2, 0xe6, 0xec));
        colours.setColor(QPalette::HighlightedText, colour(black));
        setPalette(colours);
    }

    void setScale(double scale)
    {
        setFont(suiteFont(u"12.Courier"_s, scale));
        setIconSize(QSizeF(pictureSize * scale, pictureSize * scale).toSize());
    }

    void press(QKeyEvent* event) { QTreeWidget::keyPressEvent(event); }

protected:
    void keyPressEvent(QKeyEvent* event) override { event->ignore(); }

    // The mark of a node reaches to the border, also behind a short caption.
    void resizeEvent(QResizeEvent* event) override
    {
        header()->setMinimumSectionSize(viewport()->width());
        QTreeWidget::resizeEvent(event);
    }

    // Nothing is marked until the user marks it.
    void focusInEvent(QFocusEvent* event) override
    {
        QAbstractScrollArea::focusInEvent(event);
        viewport()->update();
    }

    void drawBranches(QPainter* painter, const QRect& box, const QModelIndex& index) const override
    {
        const int step = indentation();
        const int middle = box.center().y();
        int x = box.right() - step / 2;
        painter->setPen(lines);
        const bool last = !index.siblingAtRow(index.row() + 1).isValid();
        painter->drawLine(x, box.top(), x, last ? middle : box.bottom());
        painter->drawLine(x, middle, box.right(), middle);
        for (QModelIndex above = index.parent(); above.isValid(); above = above.parent()) {
            x -= step;
            if (above.siblingAtRow(above.row() + 1).isValid())
                painter->drawLine(x, box.top(), x, box.bottom());
        }
        if (!model()->hasChildren(index))
            return;
        const QRect button(box.right() - step / 2 - 5, middle - 5, 10, 10);
        painter->setBrush(colour(white));
        painter->drawRect(button);
        painter->setPen(QPen(colour(darkBlue), 1));
        painter->drawLine(button.left() + 3, middle, button.right() - 2, middle);
        if (!isExpanded(index))
            painter->drawLine(button.center().x() + 1, button.top() + 3, button.center().x() + 1, button.bottom() - 2);
    }
};

struct TreeView::Impl {
    struct Entry {
        QTreeWidgetItem* item;
        QString picture, markedPicture;
        QVariant data;
    };

    Branches* branches;
    std::vector<Entry> nodes{}; // node n is at n - 1
    QHash<QString, QIcon> icons{};

    const Entry* at(Node node) const
    {
        return node >= 1 && node <= int(nodes.size()) ? &nodes[size_t(node - 1)] : nullptr;
    }

    static Node numberOf(const QTreeWidgetItem* item) { return item ? item->data(0, numberRole).toInt() : 0; }

    void showPicture(const QTreeWidgetItem* item, bool marked)
    {
        const Entry* entry = at(numberOf(item));
        if (!entry)
            return;
        const QString& name = marked && !entry->markedPicture.isEmpty() ? entry->markedPicture : entry->picture;
        if (name.isEmpty())
            return;
        if (!icons.contains(name))
            icons.insert(name, windows::picture(name).icon());
        entry->item->setIcon(0, icons.value(name));
    }
};

TreeView::TreeView() : impl_(new Impl{.branches = new Branches})
{
    auto* all = new QHBoxLayout(this);
    all->setContentsMargins(0, 0, 0, 0);
    all->addWidget(impl_->branches);
    setFocusPolicy(Qt::StrongFocus);
    setFocusProxy(impl_->branches);
    QObject::connect(impl_->branches, &QTreeWidget::currentItemChanged, this,
                     [this](QTreeWidgetItem* now, QTreeWidgetItem* before) {
                         impl_->showPicture(before, false);
                         impl_->showPicture(now, true);
                         if (now && onMark)
                             runAction([this, node = Impl::numberOf(now)] { onMark(node); });
                     });
    // A branch that closes over the marked node is marked in its place: buttons act on what the eyes see.
    QObject::connect(impl_->branches, &QTreeWidget::itemCollapsed, this, [this](QTreeWidgetItem* closed) {
        for (const QTreeWidgetItem* each = impl_->branches->currentItem(); each; each = each->parent())
            if (each == closed)
                return impl_->branches->setCurrentItem(closed);
    });
    QObject::connect(impl_->branches, &QTreeWidget::itemDoubleClicked, this, [this](QTreeWidgetItem* item) {
        if (onSelect)
            runAction([this, node = Impl::numberOf(item)] { onSelect(node); });
    });
}

TreeView::~TreeView()
{
    impl_->branches->disconnect(this);
}

TreeView::Node TreeView::add(Node parent, const QString& caption, const QString& picture, const QString& markedPicture,
                             const QVariant& data)
{
    QTreeWidgetItem* above = impl_->at(parent) ? impl_->at(parent)->item : nullptr;
    auto* item = new QTreeWidgetItem({caption});
    const Node node = Node(impl_->nodes.size()) + 1;
    item->setData(0, numberRole, node);
    impl_->nodes.push_back({item, picture, markedPicture, data});
    impl_->showPicture(item, false);
    if (above)
        above->addChild(item);
    else
        impl_->branches->addTopLevelItem(item);
    return node;
}

void TreeView::clear()
{
    const QSignalBlocker quiet(impl_->branches);
    impl_->branches->clear();
    impl_->nodes.clear();
}

TreeView::Node TreeView::current() const
{
    return Impl::numberOf(impl_->branches->currentItem());
}

QVariant TreeView::data(Node node) const
{
    const Impl::Entry* entry = impl_->at(node);
    return entry ? entry->data : QVariant();
}

QString TreeView::caption(Node node) const
{
    const Impl::Entry* entry = impl_->at(node);
    return entry ? entry->item->text(0) : QString();
}

TreeView::Node TreeView::parent(Node node) const
{
    const Impl::Entry* entry = impl_->at(node);
    return entry ? Impl::numberOf(entry->item->parent()) : 0;
}

void TreeView::go(Node node)
{
    if (const Impl::Entry* entry = impl_->at(node)) {
        impl_->branches->setCurrentItem(entry->item);
        impl_->branches->scrollToItem(entry->item);
    }
}

void TreeView::setScale(double scale)
{
    impl_->branches->setScale(scale);
}

void TreeView::keyPressEvent(QKeyEvent* event)
{
    event->ignore();
    if ((event->modifiers() & ~Qt::KeypadModifier) != Qt::NoModifier)
        return;
    switch (event->key()) {
    case Qt::Key_Up:
    case Qt::Key_Down:
    case Qt::Key_Left:
    case Qt::Key_Right:
    case Qt::Key_PageUp:
    case Qt::Key_PageDown:
    case Qt::Key_Home:
    case Qt::Key_End:
    case Qt::Key_Plus:
    case Qt::Key_Minus:
        impl_->branches->press(event);
        event->accept();
        break;
    case Qt::Key_Return:
    case Qt::Key_Enter:
        if (onSelect && current()) {
            event->accept();
            impl_->branches->scrollToItem(impl_->branches->currentItem());
            runAction([this] { onSelect(current()); });
        }
        break;
    default: // letters, Tab and the rest belong to the buttons of the window
        break;
    }
}

} // namespace windows
