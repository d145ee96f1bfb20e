#include "platform/windows/entry_field.h"

#include "platform/boxes/boxes.h"
#include "platform/look/fonts.h"
#include "platform/text/code_page.h"
#include "platform/windows/form_items.h"

#include <QKeyEvent>
#include <QScopedValueRollback>
#include <QValidator>

#include <algorithm>
#include <utility>

namespace windows {

namespace {

// Every way of changing the text goes through here: typing, pasting, dropping, undo.
class TypingRule : public QValidator {
public:
    TypingRule(const Typing& typing, const QString& start, bool& lacksRoom, QObject* parent)
        : QValidator(parent), typing_(typing), start_(start), lacksRoom_(lacksRoom)
    {
    }

    State validate(QString& text, int& cursor) const override
    {
        const qsizetype size = text.size();
        const bool isPossible = typing_.accept(text, cursor, start_);
        lacksRoom_ = lacksRoom_ || !isPossible || text.size() < size;
        return isPossible ? Acceptable : Invalid;
    }

private:
    const Typing& typing_;
    const QString& start_;
    bool& lacksRoom_;
};

} // namespace

QPointer<QLabel> EntryField::why_;

EntryField::EntryField(Entry entry, QWidget* parent)
    : QLineEdit(parent), entry_(std::move(entry)),
      typing_(entry_.value.kind, entry_.value.width, entry_.value.decimals, entry_.picture)
{
    setValidator(new TypingRule(typing_, start_, lacksRoom_, this));
    setTextMargins(0, 0, 0, 0);
    if (entry_.value.kind == ValueKind::Number)
        setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    if (entry_.secret)
        setEchoMode(QLineEdit::Password);
    setPlaceholderText(typing_.blank());
    setToolTip(tooltipText(entry_.tooltip));
    connect(this, &QLineEdit::inputRejected, this, [this] { rejected_ = true; });
}

EntryField::~EntryField()
{
    delete why_;
}

void EntryField::refresh()
{
    const bool locked = entry_.locked() || !entry_.value.store;
    const QString stored = entry_.value.read ? entry_.value.read() : QString();
    const Colours colours = isLeft_ ? Colours{white, darkRed} : entry_.colour();

    setReadOnly(locked);
    setFocusPolicy(locked ? Qt::ClickFocus : Qt::StrongFocus);
    QPalette look = palette();
    const QColor ground = colours.ground != windowGround ? colour(colours.ground)
                          : locked                       ? colour(paleGrey)
                                                         : colour(white);
    look.setColor(QPalette::Base, ground);
    look.setColor(QPalette::Text,
                  colours == Colours{} ? colour(black) : readable(colour(colours.text ? colours.text : black), ground));
    setPalette(look);
    if (!isChanged())
        show(stored);
}

void EntryField::show(const QString& stored)
{
    start_ = editing_ ? typing_.start(stored) : typing_.shown(stored);
    if (text() == start_)
        return;
    const bool all = hasSelectedText() && selectedText() == text();
    const int cursor = cursorPosition();
    setText(start_);
    start_ = text(); // a tab in old data stands there as a blank: nobody has typed that
    if (all)
        selectAll();
    else
        setCursorPosition(editing_ ? cursor : 0);
    fit();
}

bool EntryField::isChanged() const
{
    return editing_ && !isReadOnly() && (text() != start_ || dropped_);
}

bool EntryField::isTypedAnew() const
{
    return entry_.value.kind == ValueKind::Number || typing_.hasGroups();
}

bool EntryField::storeTyped()
{
    if (storing_)
        return true;
    if (!isChanged() || (!dropped_ && typing_.same(text(), start_))) {
        if (isChanged()) {
            setText(start_);
            if (isTypedAnew())
                selectAll();
        }
        return true;
    }
    auto finished = dropped_ ? std::nullopt : typing_.finished(text(), start_);
    if (!finished)
        return refuse(typing_.rule());
    if (entry_.value.forTable)
        finished = text::composed(*finished);
    if (const QString unfit = entry_.value.forTable ? text::whyUnfit(*finished) : QString(); !unfit.isEmpty())
        return refuse(unfit);
    const Typed typed(entry_.value.kind, *finished, entry_.value.decimals);
    {
        const QScopedValueRollback guard(storing_, true); // a check may show a box, which runs actions of its own
        if ((entry_.check && !entry_.check(typed)) || !entry_.value.store(typed))
            return refuse(typed.whyRefused());
    }
    start_ = text();
    isClicked_ = false;
    show(entry_.value.read());
    if (isTypedAnew())
        selectAll(); // the focus may leave and come back behind a box, without an event that would do this
    if (entry_.changed)
        entry_.changed();
    return true;
}

bool EntryField::mayGoOn()
{
    return !entry_.checksOld || isReadOnly()
           || entry_.check(Typed(entry_.value.kind, entry_.value.read(), entry_.value.decimals));
}

bool EntryField::refuse(const QString& why)
{
    refused_ = text();
    whyRefused_ = why;
    if (isLeft_)
        boxes::C_GRESKA(refusal()); // stops who still types without looking: his next text is not for this field
    else if (!why.isEmpty())
        boxes::TON_GRESKE();
    setFocus();
    askAgain();
    return false;
}

void EntryField::askAgain()
{
    const QString wayBack = u"Ctrl+Z: stara vrednost - the old value"_s;
    say(whyRefused_.isEmpty() ? wayBack : whyRefused_ + u'\n' + wayBack);
    selectAll();
}

void EntryField::say(const QString& why)
{
    if (why_) { // the window may just be telling each of its children something
        why_->hide();
        why_->deleteLater();
        why_ = nullptr;
    }
    if (why.isEmpty())
        return;
    why_ = new QLabel(why, window());
    why_->setFont(suiteFont(u"9.Helv"_s));
    why_->setStyleSheet(u"color: %1; background: %2; border: 1px solid; padding: 2px"_s.arg(
        textColour({darkRed, white}).name(), colour(white).name()));
    why_->adjustSize();
    const QPoint below = mapTo(window(), QPoint(0, height() + 1));
    const int above = below.y() - height() - why_->height() - 2;
    const bool hasNoRoom = below.y() + why_->height() > window()->height();
    why_->move(std::max(0, std::min(below.x(), window()->width() - why_->width())),
               isLeft_ || hasNoRoom ? std::max(0, above) : below.y()); // below is the field that he types in now
    why_->show();
}

void EntryField::setLeft(bool isLeft)
{
    if (isLeft_ == isLeft)
        return;
    isLeft_ = isLeft;
    refresh();
}

void EntryField::restoreOld()
{
    say({});
    if (!isChanged())
        return;
    dropped_ = false;
    setText(start_);
    if (isLeft_)
        endTyping();
    else
        selectAll();
}

void EntryField::beginTyping()
{
    editing_ = true;
    isClicked_ = false;
    refused_.reset();
    show(entry_.value.read());
    selectAll(); // the first key replaces the old value; the arrows and a second click lead into it
}

void EntryField::endTyping()
{
    editing_ = false;
    setLeft(false);
    say({});
    show(entry_.value.read());
    deselect();
}

bool EntryField::event(QEvent* event)
{
    // The focus has moved on while a box had the keyboard, and no event has said so.
    if (event->type() == QEvent::WindowActivate && editing_ && !isChanged() && window()->focusWidget() != this)
        endTyping();
    // QLineEdit would drop the mark when another window follows at once; then the next digits would not replace the
    // old number but be refused behind it.
    return event->type() == QEvent::WindowActivate ? QWidget::event(event) : QLineEdit::event(event);
}

void EntryField::focusInEvent(QFocusEvent* event)
{
    // Back from another window, or typed into before the system gave the window the focus: go on where it was.
    const Qt::FocusReason reason = event->reason();
    const bool entered = reason == Qt::TabFocusReason || reason == Qt::BacktabFocusReason
                         || reason == Qt::MouseFocusReason || reason == Qt::OtherFocusReason;
    const bool goOn = editing_ && (isChanged() || !entered);
    const int cursor = cursorPosition();
    const int from = selectionStart();
    const int length = selectionLength();
    QLineEdit::focusInEvent(event);
    const bool wasLeft = isLeft_;
    setLeft(false);
    if (wasLeft) {
        askAgain();
    } else if (goOn) {
        deselect();
        from >= 0 ? setSelection(from, length) : setCursorPosition(cursor);
    } else if (!isReadOnly()) {
        beginTyping();
    }
}

void EntryField::focusOutEvent(QFocusEvent* event)
{
    QLineEdit::focusOutEvent(event);
    const Qt::FocusReason reason = event->reason();
    if (!editing_ || reason == Qt::ActiveWindowFocusReason || reason == Qt::PopupFocusReason
        || reason == Qt::MenuBarFocusReason)
        return; // it comes back with what was typed
    if (isChanged() && text() == refused_ && !whyRefused_.isEmpty()) {
        setLeft(true);
        say(whyRefused_);
        return;
    }
    if (isChanged()) {
        // Whoever moves the focus stores first; this is for those who did not.
        QMetaObject::invokeMethod(
            this, [this] { runAction([this] { storeTyped(); }); }, Qt::QueuedConnection);
        return;
    }
    endTyping();
}

// The first click marks all, so that what is typed replaces the old value; the next one sets the cursor.
void EntryField::mouseReleaseEvent(QMouseEvent* event)
{
    QLineEdit::mouseReleaseEvent(event);
    if (!std::exchange(isClicked_, true) && !isReadOnly() && !isChanged() && !hasSelectedText())
        selectAll();
}

void EntryField::keyPressEvent(QKeyEvent* event)
{
    say({});
    if (!editing_ && !isReadOnly())
        beginTyping();
    // The editor undoes a text piece by piece. Of numbers and dates, whose signs come by themselves, it has no memory,
    // and whoever was refused has been promised the old value.
    if (event->matches(QKeySequence::Undo) && (isTypedAnew() || !isUndoAvailable() || text() == refused_))
        return restoreOld();
    const bool digit = event->text().size() == 1 && event->text().at(0).isDigit();
    if (digit && typing_.hasGroups() && !hasSelectedText() && text().size() >= typing_.characters()
        && cursorPosition() < text().size()) {
        if (!text().at(cursorPosition()).isDigit())
            cursorForward(false);
        cursorForward(true);
    }
    const QString before = text();
    const bool replacesAll = selectedText() == before;
    rejected_ = lacksRoom_ = false;
    QLineEdit::keyPressEvent(event);
    const bool sign = event->text() == u'.' || event->text() == u',';
    const bool enters = digit || sign || event->matches(QKeySequence::Paste);
    if (!rejected_) {
        if (text().size() < before.size() || (replacesAll && enters))
            dropped_ = false; // it is being put right
    } else if (entry_.value.kind == ValueKind::Number && enters) {
        dropped_ = true;
        boxes::TON_GRESKE();
        say(typing_.rule());
    }
    if (lacksRoom_ && !isTypedAnew()) {
        boxes::TON_GRESKE();
        say(u"Nema mesta za više slova\nThere is no room for more letters"_s);
    }
}

void EntryField::resizeEvent(QResizeEvent* event)
{
    QLineEdit::resizeEvent(event);
    fit();
}

void EntryField::setBaseFont(const QFont& font)
{
    font_ = font;
    fit();
}

void EntryField::fit()
{
    if (font_.pixelSize() > 0)
        setFont(fitted(font_, text(), QSizeF(width() - 6, height())));
}

} // namespace windows
