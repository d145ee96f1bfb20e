#include "platform/windows/browse.h"

#include "platform/text/lines.h"
#include "platform/text/literals.h"
#include "platform/windows/browse_columns.h"
#include "platform/windows/browse_drawing.h"
#include "platform/windows/browse_editor.h"

#include <QHelpEvent>
#include <QKeyEvent>
#include <QPainter>
#include <QPointer>
#include <QScopedValueRollback>
#include <QScrollBar>
#include <QTextDocument>
#include <QTimer>
#include <QToolTip>

#include <algorithm>
#include <cmath>

namespace windows {

namespace {

constexpr int lookForChanges = 2000; // milliseconds

std::vector<BrowseView*>& openBrowses()
{
    static std::vector<BrowseView*> browses;
    return browses;
}

} // namespace

struct BrowseView::Impl {
    BrowseView& view;
    tables::Table& table;
    tables::Order order;
    BrowseColumns columns{};

    std::vector<tables::RecordNumber> records{};
    quint64 changeNumber = 0;
    qint64 position = -1;
    tables::RecordNumber current = 0;
    tables::RecordNumber lastRecord = 0; // where the cursor was, also while the table is closed for a moment and there
    qint64 lastPosition = 0;             // are no rows
    bool isPastEnd = false;
    double scale = 1;
    int editable = -1;         // the current column, where cells can be edited
    bool arranging = false;    // the browse scrolls by itself
    bool scrolledAway = false; // from the cursor, by the user: it comes back into view before anything acts on it
    bool cameBack = false;     // for the last action

    QTimer timer{};
    QPointer<CellEditor> editor{}; // of the cursor row
    tables::Row drawn{};
    std::vector<BrowseCell> cells{};

    // -- rows

    void readOrder()
    {
        const tables::RecordNumber was = current;
        if (was != 0) {
            lastRecord = was;
            lastPosition = position;
        }
        const quint64 change = table.isOpen() ? table.changeNumber() : 0;
        records = {}; // first, so that the old and the new million are never there together
        position = -1;
        current = 0;
        records = order.records();
        changeNumber = change;
        position = find(lastRecord, lastPosition);
        if (position < 0 && !records.empty() && !isPastEnd)
            position = std::clamp<qint64>(lastPosition, 0, count() - 1);
        current = position < 0 ? 0 : records[size_t(position)];
        if (editor && current != was)
            editor->giveUp();
        arrange();
        view.viewport()->update();
        if (current != was)
            moved();
    }

    bool hasChanged() const { return table.isOpen() && table.changeNumber() != changeNumber; }

    void readIfChanged()
    {
        if (!editor && hasChanged())
            readOrder();
    }

    // Nobody asked for anything: a disk that does not answer is reported when somebody acts.
    void lookAgain()
    {
        try {
            readIfChanged();
        } catch (const tables::ReadFailure&) {
        }
    }

    bool readRow(qint64 row)
    {
        try {
            table.read(records[size_t(row)], drawn);
            return true;
        } catch (const tables::ReadFailure&) {
            return false;
        }
    }

    qint64 find(tables::RecordNumber record, qint64 likely) const
    {
        if (record == 0)
            return -1;
        if (likely >= 0 && likely < count() && records[size_t(likely)] == record)
            return likely;
        const auto found = std::find(records.begin(), records.end(), record);
        return found == records.end() ? -1 : found - records.begin();
    }

    qint64 count() const { return qint64(records.size()); }

    // -- what is in view

    int top() const { return view.verticalScrollBar()->value(); }
    int offset() const { return view.horizontalScrollBar()->value(); }
    int wholeRows() const
    {
        return std::max(1, (view.viewport()->height() - columns.headerHeight()) / columns.rowHeight());
    }

    qint64 endInView() const { return std::min<qint64>(count(), top() + wholeRows()); } // no row is shown in part

    QRect rowBox(qint64 row) const
    {
        return {0, columns.headerHeight() + int(row - top()) * columns.rowHeight(), view.viewport()->width(),
                columns.rowHeight()};
    }

    void redrawRow() const { view.viewport()->update(rowBox(position).adjusted(0, -1, 0, 1)); }

    qint64 rowAt(int y) const // -1 = the header or below the last row
    {
        if (y < columns.headerHeight())
            return -1;
        const qint64 row = top() + (y - columns.headerHeight()) / columns.rowHeight();
        return row < endInView() ? row : -1;
    }

    bool isInView(qint64 row) const { return row >= top() && row < top() + wholeRows(); }

    // Scroll bars follow the rows, the columns and the size of the window; the cursor stays where it is.
    void arrange()
    {
        const QScopedValueRollback<bool> own(arranging, true);
        QScrollBar& down = *view.verticalScrollBar();
        down.setPageStep(wholeRows());
        down.setRange(0, int(std::max<qint64>(0, count() - wholeRows())));
        QScrollBar& across = *view.horizontalScrollBar();
        across.setPageStep(view.viewport()->width());
        across.setSingleStep(40);
        const bool atEnd = across.value() > 0 && across.value() == across.maximum();
        across.setRange(0, std::max(0, columns.width() - view.viewport()->width()));
        if (atEnd) // columns grow as they are first drawn, and would push the last one out of view
            across.setValue(across.maximum());
        if (!scrolledAway)
            showCursor(false);
        placeEditor();
    }

    void showCursor(bool withNeighbours)
    {
        scrolledAway = false;
        if (position < 0)
            return;
        const QScopedValueRollback<bool> own(arranging, true);
        const int rows = wholeRows();
        const bool outside = !isInView(position);
        if (outside && withNeighbours)
            view.verticalScrollBar()->setValue(int(position - rows / 2));
        else if (position < top())
            view.verticalScrollBar()->setValue(int(position));
        else if (outside)
            view.verticalScrollBar()->setValue(int(position - rows + 1));
    }

    void showColumn(int place)
    {
        if (place < 0)
            return;
        const PlacedColumn& column = columns.placed()[size_t(place)];
        if (column.left + column.width > offset() + view.viewport()->width())
            view.horizontalScrollBar()->setValue(column.left + column.width - view.viewport()->width());
        if (column.left < offset())
            view.horizontalScrollBar()->setValue(column.left);
    }

    void placeColumns()
    {
        columns.place(table.isOpen() ? table.structure().get() : nullptr, scale);
        if (!columns.isEditable(editable))
            editable = columns.nextEditable(-1, 1);
    }

    // -- the cursor

    void moved()
    {
        if (view.onMove)
            runAction(view.onMove);
    }

    void moveTo(qint64 row, bool withNeighbours = false)
    {
        if (records.empty() || (editor && !editor->storeTyped()))
            return;
        row = std::clamp<qint64>(row, 0, count() - 1);
        const tables::RecordNumber was = current;
        isPastEnd = false;
        redrawRow();
        position = row;
        current = records[size_t(row)];
        showCursor(withNeighbours);
        redrawRow();
        if (current != was)
            moved();
    }

    void moveAcross(int step)
    {
        const int next = columns.nextEditable(editable, step);
        if (editable >= 0 && next >= 0) {
            editable = next;
            showColumn(next);
            redrawRow();
            return;
        }
        // By one column, so that the first one in view is whole.
        const auto& placed = columns.placed();
        int value = offset();
        if (step > 0) {
            const auto after = std::ranges::find_if(
                placed, [value](int left) { return left > value; }, &PlacedColumn::left);
            value = after == placed.end() ? columns.width() : after->left;
        } else {
            const auto before = std::find_if(placed.rbegin(), placed.rend(),
                                             [&](const PlacedColumn& column) { return column.left < value; });
            value = before == placed.rend() ? 0 : before->left;
        }
        view.horizontalScrollBar()->setValue(value);
    }

    // -- editing in place

    void editCell()
    {
        if (editor || position < 0 || !columns.isEditable(editable))
            return;
        showCursor(false);
        showColumn(editable);
        const tables::Field field = columns.placed()[size_t(editable)].spec->edited;
        editor = new CellEditor(table, current, field, view.viewport(), [this] { endEditing(); });
        editor->setBaseFont(columns.placed()[size_t(editable)].font);
        placeEditor();
        editor->refresh();
        editor->setVisible(true);
        editor->setFocus(Qt::OtherFocusReason);
    }

    void placeEditor()
    {
        if (!editor || editable < 0)
            return;
        const PlacedColumn& column = columns.placed()[size_t(editable)];
        const QRect row = rowBox(position);
        editor->setGeometry(column.left - offset(), row.top(), column.width, row.height());
    }

    void endEditing()
    {
        CellEditor* const ended = editor;
        editor = nullptr;
        if (ended->hasFocus())
            view.setFocus(Qt::OtherFocusReason);
        ended->hide();
        ended->deleteLater();
        redrawRow();
        runAction(view.onEditEnd); // the new value may have moved the row
    }

    // -- drawing

    BrowseArea headerArea() const
    {
        BrowseArea area{.area = QRect(0, 0, view.viewport()->width(), columns.headerHeight()), .offset = offset()};
        const auto& placed = columns.placed();
        while (area.first < int(placed.size())
               && placed[size_t(area.first)].left + placed[size_t(area.first)].width <= area.offset)
            ++area.first;
        area.end = area.first;
        while (area.end < int(placed.size()) && placed[size_t(area.end)].left < area.offset + area.area.width())
            ++area.end;
        return area;
    }

    // Reads the cells of these rows; a text wider than its column widens it, and then all must be drawn again.
    bool readCells(qint64 first, qint64 end, const BrowseArea& area)
    {
        bool wider = false;
        cells.clear();
        for (qint64 row = first; row < end; ++row) {
            const bool isThere = readRow(row);
            for (int place = area.first; place < area.end; ++place) {
                const PlacedColumn& column = columns.placed()[size_t(place)];
                cells.push_back(isThere ? browseCell(column, drawn) : BrowseCell{.text = u"?"_s});
                if (column.grows && columns.widen(size_t(place), textWidth(column, cells.back())))
                    wider = true;
            }
        }
        return wider;
    }

    void paint(const QRect& dirty)
    {
        const int header = columns.headerHeight();
        const int rowHeight = columns.rowHeight();
        const qint64 first = top() + std::max(0, dirty.top() - header) / rowHeight;
        const qint64 end = std::min<qint64>(endInView(), top() + std::max(0, dirty.bottom() - header) / rowHeight + 1);
        const BrowseArea area = headerArea();
        if (readCells(first, end, area)) {
            QTimer::singleShot(0, &view, [this] {
                arrange();
                view.viewport()->update();
            });
        }

        QPainter painter(view.viewport());
        const size_t across = size_t(area.end - area.first);
        RowLook look{.odd = false, .cursor = false, .focus = view.hasFocus() || editor, .editable = editable};
        BrowseArea line = area;
        for (qint64 row = first; row < end; ++row) {
            line.area = rowBox(row);
            look.odd = row % 2 == 1;
            look.cursor = row == position;
            drawRow(painter, columns, std::span(cells).subspan(size_t(row - first) * across, across), line, look);
        }
        const int below = rowBox(std::max(end, first)).top();
        if (end == endInView() && below <= dirty.bottom())
            drawGround(painter, QRect(0, below, view.viewport()->width(), view.viewport()->height() - below));
        if (dirty.top() < header)
            drawHeader(painter, columns, area);
        if (position >= 0 && isInView(position)) {
            line.area = rowBox(position);
            drawCursor(painter, columns, line, look);
        }
    }

    QString tooltip(QPoint at)
    {
        const int place = columns.at(at.x() + offset());
        if (place < 0)
            return {};
        const PlacedColumn& column = columns.placed()[size_t(place)];
        if (at.y() < columns.headerHeight())
            return text::captionLines(column.spec->tooltip).join(QLatin1Char('\n'));
        const qint64 row = rowAt(at.y());
        if (row < 0 || !readRow(row))
            return {};
        const BrowseCell cell = browseCell(column, drawn);
        return textWidth(column, cell) > column.width - 2 * BrowseColumns::padding ? cell.text : QString();
    }
};

BrowseView::BrowseView(tables::Table& table, tables::Order order, std::vector<BrowseColumn> columns)
    : impl_(new Impl{.view = *this, .table = table, .order = std::move(order)})
{
    setFrameShape(QFrame::NoFrame);
    setFocusPolicy(Qt::StrongFocus);
    viewport()->setAutoFillBackground(false);
    viewport()->setAttribute(Qt::WA_OpaquePaintEvent);
    verticalScrollBar()->setSingleStep(1);
    setColumns(std::move(columns));
    impl_->readOrder();
    openBrowses().push_back(this);
    QObject::connect(&impl_->timer, &QTimer::timeout, this, [this] { impl_->lookAgain(); });
    impl_->timer.start(lookForChanges);
}

BrowseView::~BrowseView()
{
    std::erase(openBrowses(), this);
    delete impl_->editor;
}

tables::RecordNumber BrowseView::current() const
{
    // After a restored backup another row may stand there than the list still shows.
    return impl_->hasChanged() && impl_->table.isRestored() ? 0 : impl_->current;
}
tables::Row BrowseView::row() const
{
    return impl_->table.row(current());
}
qint64 BrowseView::position() const
{
    return impl_->position;
}
bool BrowseView::cameBack() const
{
    return impl_->cameBack;
}
qint64 BrowseView::count() const
{
    return impl_->count();
}

int BrowseView::wholeWidth() const
{
    return impl_->columns.width() + verticalScrollBar()->sizeHint().width();
}

bool BrowseView::go(tables::RecordNumber record)
{
    impl_->readIfChanged();
    const qint64 position = impl_->find(record, impl_->position);
    if (position < 0)
        return false;
    impl_->moveTo(position, true);
    return true;
}

void BrowseView::goFirst()
{
    impl_->readIfChanged();
    impl_->moveTo(0);
}

void BrowseView::goLast()
{
    impl_->readIfChanged();
    impl_->moveTo(count() - 1);
}

void BrowseView::goPastEnd()
{
    goLast();
    impl_->isPastEnd = true;
    impl_->position = -1;
    impl_->current = impl_->lastRecord = 0;
    viewport()->update();
    impl_->moved();
}

void BrowseView::setOrder(tables::Order order)
{
    impl_->order = std::move(order);
    impl_->placeColumns(); // the table may have been opened anew
    impl_->readOrder();
}

void BrowseView::setColumns(std::vector<BrowseColumn> columns)
{
    impl_->columns.set(std::move(columns));
    if (impl_->table.isOpen())
        impl_->columns.measure(impl_->table);
    impl_->placeColumns();
    impl_->arrange();
    viewport()->update();
}

// A larger window shows larger texts, but above all more rows and columns.
void BrowseView::setScale(double scale)
{
    if (scale > 1)
        scale = 1 + (scale - 1) / 3;
    if (std::abs(impl_->scale - scale) < 0.01)
        return;
    impl_->scale = scale;
    impl_->placeColumns();
    impl_->arrange();
    viewport()->update();
}

void BrowseView::refresh()
{
    impl_->placeColumns();
    if (impl_->hasChanged())
        return impl_->readOrder();
    impl_->arrange();
    viewport()->update();
}

void BrowseView::editCell()
{
    impl_->editCell();
}

void BrowseView::redrawRow()
{
    impl_->redrawRow();
}

void BrowseView::showCursors()
{
    for (BrowseView* browse : openBrowses()) {
        browse->impl_->cameBack = browse->impl_->scrolledAway;
        if (browse->impl_->scrolledAway)
            browse->impl_->showCursor(true);
    }
}

void BrowseView::refreshChanged()
{
    const std::vector<BrowseView*> browses = openBrowses(); // an action of one may close another
    for (BrowseView* browse : browses) {
        if (std::count(openBrowses().begin(), openBrowses().end(), browse))
            browse->impl_->readIfChanged();
    }
}

bool BrowseView::event(QEvent* event)
{
    // A box that tells of a change has the list behind it.
    if (event->type() == QEvent::WindowActivate || event->type() == QEvent::WindowDeactivate)
        impl_->lookAgain();
    return QAbstractScrollArea::event(event);
}

bool BrowseView::viewportEvent(QEvent* event)
{
    if (event->type() == QEvent::ToolTip) {
        const auto& help = static_cast<QHelpEvent&>(*event);
        const QString text = impl_->tooltip(help.pos());
        QToolTip::showText(help.globalPos(), Qt::mightBeRichText(text) ? Qt::convertFromPlainText(text) : text,
                           viewport());
        return true;
    }
    return QAbstractScrollArea::viewportEvent(event);
}

void BrowseView::paintEvent(QPaintEvent* event)
{
    impl_->paint(event->rect());
}

void BrowseView::resizeEvent(QResizeEvent*)
{
    impl_->arrange();
}

void BrowseView::scrollContentsBy(int, int)
{
    viewport()->update();
    if (impl_->arranging)
        return impl_->placeEditor();
    if (impl_->editor && !impl_->editor->storeTyped())
        return impl_->arrange(); // the refused value stays in view
    impl_->scrolledAway = impl_->position >= 0 && !impl_->isInView(impl_->position);
}

void BrowseView::keyPressEvent(QKeyEvent* event)
{
    const Qt::KeyboardModifiers modifiers = event->modifiers() & ~Qt::KeypadModifier;
    const bool control = modifiers == Qt::ControlModifier;
    const int page = std::max(1, impl_->wholeRows() - 1);
    const qint64 here = impl_->isPastEnd ? count() : impl_->position;
    event->accept();
    if (modifiers == Qt::NoModifier || control) {
        switch (event->key()) {
        case Qt::Key_Home:
            if (control)
                horizontalScrollBar()->setValue(0);
            return impl_->moveTo(0);
        case Qt::Key_End:
            if (control)
                horizontalScrollBar()->setValue(horizontalScrollBar()->maximum());
            return impl_->moveTo(count() - 1);
        default: break;
        }
    }
    if (modifiers == Qt::NoModifier) {
        switch (event->key()) {
        case Qt::Key_Up: return impl_->moveTo(here - 1);
        case Qt::Key_Down: return impl_->moveTo(here + 1);
        case Qt::Key_PageUp: return impl_->moveTo(here - page);
        case Qt::Key_PageDown: return impl_->moveTo(here + page);
        case Qt::Key_Left: return impl_->moveAcross(-1);
        case Qt::Key_Right: return impl_->moveAcross(1);
        case Qt::Key_Return:
        case Qt::Key_Enter:
            if (onEnter)
                return count() > 0 ? runAction(onEnter) : void();
            break;
        default: break;
        }
    }
    event->ignore(); // it belongs to a button of the window
}

void BrowseView::mousePressEvent(QMouseEvent* event)
{
    const QPoint at = event->position().toPoint();
    const qint64 row = impl_->rowAt(at.y());
    const int place = impl_->columns.at(at.x() + impl_->offset());
    if (row < 0)
        return;
    const tables::RecordNumber clicked = impl_->records[size_t(row)];
    if (impl_->editor && !impl_->editor->storeTyped())
        return;
    const qint64 now = impl_->find(clicked, row); // what was typed may have moved it
    if (now < 0)
        return;
    if (impl_->columns.isEditable(place))
        impl_->editable = place;
    const QPointer<BrowseView> self(this); // a move may close the window
    impl_->moveTo(now);
    if (self && event->button() == Qt::LeftButton && onClick && place >= 0) {
        const int number = impl_->columns.placed()[size_t(place)].number;
        runAction([this, number] { onClick(number); });
    }
}

void BrowseView::mouseDoubleClickEvent(QMouseEvent* event)
{
    const QPoint at = event->position().toPoint();
    if (event->button() != Qt::LeftButton || !onEnter || impl_->rowAt(at.y()) < 0)
        return;
    // Where cells are edited, a protected one opens no other.
    if (impl_->editable < 0 || impl_->columns.isEditable(impl_->columns.at(at.x() + impl_->offset())))
        runAction(onEnter);
}

void BrowseView::contextMenuEvent(QContextMenuEvent* event)
{
    if (!onMenu)
        return event->ignore();
    impl_->showCursor(false);
    const QPoint at = event->reason() == QContextMenuEvent::Mouse
                          ? event->globalPos()
                          : viewport()->mapToGlobal(impl_->rowBox(impl_->position).bottomLeft());
    runAction([this, at] { onMenu(at); });
}

void BrowseView::focusInEvent(QFocusEvent*)
{
    redrawRow();
}

void BrowseView::focusOutEvent(QFocusEvent*)
{
    redrawRow();
}

} // namespace windows
