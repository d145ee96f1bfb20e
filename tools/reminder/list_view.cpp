#include "tools/reminder/list_view.h"

#include "platform/dates/user_dates.h"
#include "platform/look/palette.h"
#include "tools/desk/appearance.h"
#include "tools/reminder/texts.h"

#include <QHeaderView>
#include <QKeyEvent>
#include <QTextDocument>

namespace reminder {

class ListView::Model : public QAbstractTableModel {
public:
    Model(ListView& list, const desk::LanguageTable& texts) : QAbstractTableModel(&list), list_(list), texts_(texts) {}

    void fill(Rows newRows, Day today, View view)
    {
        beginResetModel();
        rows = std::move(newRows);
        today_ = today;
        view_ = view;
        endResetModel();
    }

    int rowCount(const QModelIndex& parent) const override { return parent.isValid() ? 0 : int(rows.size()); }
    int columnCount(const QModelIndex& parent) const override { return parent.isValid() ? 0 : Text + 1; }

    Qt::ItemFlags flags(const QModelIndex& cell) const override
    {
        return QAbstractTableModel::flags(cell).setFlag(Qt::ItemIsUserCheckable, cell.column() == Check);
    }

    QVariant headerData(int column, Qt::Orientation, int role) const override
    {
        if (role == Qt::TextAlignmentRole)
            return alignment(column);
        const QString days = view_ == View::Full ? u"-->"_s : view_ == View::History ? u"<--"_s : u"- ! -"_s;
        const QStringList headers = {u"✓"_s, texts_[say::Date] + u' ', days, u"::"_s, texts_[say::Notes]};
        return role == Qt::DisplayRole ? headers.value(column) : QVariant();
    }

    QVariant data(const QModelIndex& cell, int role) const override
    {
        if (!cell.isValid()) // Ctrl+C in an empty list asks for one
            return {};
        const Occurrence& row = rows[size_t(cell.row())];
        switch (role) {
        case Qt::DisplayRole: return text(row, cell.column());
        case Qt::TextAlignmentRole: return alignment(cell.column());
        case Qt::CheckStateRole:
            return cell.column() == Check ? QVariant(row.isChecked() ? Qt::Checked : Qt::Unchecked) : QVariant();
        case Qt::BackgroundRole: return row.day == today_ ? QVariant(todaysGround()) : QVariant();
        case Qt::ToolTipRole: {
            const QString whole = text(row, cell.column());
            const bool isCut = list_.fontMetrics().horizontalAdvance(whole) + 8 > list_.columnWidth(cell.column());
            return isCut ? Qt::convertFromPlainText(whole, Qt::WhiteSpaceNormal) : QString();
        }
        default: return {};
        }
    }

    bool setData(const QModelIndex& cell, const QVariant& value, int role) override
    {
        if (role == Qt::CheckStateRole)
            list_.checked(Occurrence(rows[size_t(cell.row())]), value.toInt() == Qt::Checked);
        return role == Qt::CheckStateRole;
    }

    Rows rows;

private:
    QString text(const Occurrence& row, int column) const
    {
        switch (column) {
        case Check: return u' ' + dates::formatDate(desk::dateOf(row.day), u"ddd"_s);
        case Date: return dates::formatDate(desk::dateOf(row.day), list_.settings_.DateFormat);
        case Days: return daysText(row, today_, list_.settings_);
        case Group: return row.entry.GroupMark;
        default: return row.text();
        }
    }

    int alignment(int column) const
    {
        const Qt::Alignment across[] = {Qt::AlignLeft, list_.settings_.DateAlign, Qt::AlignHCenter, Qt::AlignHCenter,
                                        Qt::AlignLeft};
        return int(across[std::clamp<int>(column, Check, Text)] | Qt::AlignVCenter);
    }

    QColor todaysGround() const
    {
        QColor ground = list_.palette().color(QPalette::Base);
        ground.setGreen(ground.green() + (ground.green() < 0x80 ? 0x40 : -0x40));
        return ground;
    }

    ListView& list_;
    const desk::LanguageTable& texts_;
    Day today_ = 0;
    View view_ = View::Full;
};

ListView::ListView(const Settings& settings, const desk::LanguageTable& texts, QWidget* parent)
    : QTableView(parent), settings_(settings), model_(new Model(*this, texts))
{
    setModel(model_);
    setSelectionBehavior(SelectRows);
    setSelectionMode(SingleSelection);
    setTabKeyNavigation(false);
    setWordWrap(false);
    verticalHeader()->hide();
    verticalHeader()->setMinimumSectionSize(1);
    QHeaderView* header = horizontalHeader();
    header->setHighlightSections(false);
    header->setMinimumSectionSize(20);
    for (int column = Check; column < Text; ++column)
        setColumnWidth(column, settings.Cols[size_t(column)]);
    setColumnWidth(Text, 100); // at the least: it takes all that is left
    header->setStretchLastSection(true);
}

void ListView::fill(Rows rows, Day today, View view, Order order)
{
    const desk::TextStyle style = desk::styleOf(settings_.ListFont);
    const QColor ground = settings_.BGcolor < 0 ? QColor(Qt::white) : desk::colourOf(settings_.BGcolor);
    QPalette colours = palette();
    colours.setColor(QPalette::Base, ground);
    colours.setColor(QPalette::Text, windows::readable(style.colour, ground));
    setPalette(colours);
    setFont(style.font);
    verticalHeader()->setDefaultSectionSize(fontMetrics().height() + 7);
    model_->fill(std::move(rows), today, view);

    // The weekday and the date are never cut, whatever the font.
    const QDate longest(2028, 12, 20);
    const auto widen = [&](Column column, const QString& picture, int beside) {
        const int needed = fontMetrics().horizontalAdvance(dates::formatDate(longest, picture)) + beside;
        setColumnWidth(column, std::max(columnWidth(column), needed));
    };
    widen(Check, u" ddd"_s, 32);
    widen(Date, settings_.DateFormat, 12);

    // Qt's arrow points down for ascending.
    horizontalHeader()->setSortIndicatorShown(order.by != Order::Date);
    horizontalHeader()->setSortIndicator(order.by == Order::Group ? Group : Text,
                                         order.isDescending ? Qt::AscendingOrder : Qt::DescendingOrder);
}

const Rows& ListView::rows() const
{
    return model_->rows;
}

void ListView::renew(const ReminderEntry& entry)
{
    for (Occurrence& row : model_->rows)
        if (row.entry.id == entry.id)
            row.entry = entry;
    viewport()->update();
}

int ListView::selectedRow() const
{
    return selectionModel()->selectedRows().value(0).row();
}

const Occurrence* ListView::selected() const
{
    const int row = selectedRow();
    return row < 0 ? nullptr : &rows()[size_t(row)];
}

const Occurrence* ListView::selectedInSight()
{
    scrollTo(model_->index(selectedRow(), Check));
    return selected();
}

void ListView::select(int row, ScrollHint scroll)
{
    const QModelIndex cell = model_->index(std::min(row, int(rows().size()) - 1), Check);
    selectionModel()->setCurrentIndex(cell, QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
    if (cell.isValid())
        scrollTo(cell, scroll);
    selectionMoved();
}

void ListView::selectionChanged(const QItemSelection& now, const QItemSelection& before)
{
    QTableView::selectionChanged(now, before);
    if (selectionMoved)
        selectionMoved();
}

void ListView::keyPressEvent(QKeyEvent* event)
{
    const Occurrence* row = selected();
    if (event->key() == Qt::Key_Space && row)
        checked(Occurrence(*selectedInSight()), !row->isChecked());
    else if (event->key() == Qt::Key_Home || (event->key() == Qt::Key_Down && !row))
        select(0);
    else if (event->key() == Qt::Key_End)
        select(int(rows().size()) - 1);
    else
        QTableView::keyPressEvent(event);
}

void ListView::mouseDoubleClickEvent(QMouseEvent* event)
{
    // Two quick clicks on a check box are two clicks.
    if (indexAt(event->pos()).column() == Check && event->pos().x() < 20)
        mousePressEvent(event);
    else
        QTableView::mouseDoubleClickEvent(event);
}

} // namespace reminder
