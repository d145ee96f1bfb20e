// The widget of an entry field: shows a value, takes what is typed, and checks and stores it when it is left.
#pragma once

#include "platform/modal/typed_field.h"
#include "platform/windows/form.h"
#include "platform/windows/typing.h"

#include <QLabel>
#include <QLineEdit>
#include <QPointer>

#include <optional>

namespace windows {

class EntryField : public QLineEdit, public TypedField {
public:
    EntryField(Entry entry, QWidget* parent);
    ~EntryField() override;

    void refresh();                      // reads value, lock and colour again; what is being typed stays
    void setBaseFont(const QFont& font); // shrunk as far as the text needs it
    int characters() const { return typing_.characters(); }

    bool storeTyped() override;
    void restoreOld() override;
    bool mayGoOn(); // to another field, after storeTyped(); false after the box of the check
    // After storeTyped() has refused: whoever types without looking goes on to the next field, and what was typed
    // stands here, marked, until it is put right. False after a box, which has stopped him.
    virtual bool leaveRefused() { return !whyRefused_.isEmpty(); }

protected:
    QString refusal() const
    {
        return u"Nije upisano - Not stored: „%1“\n%2"_s.arg(displayText() + (dropped_ ? u"..."_s : QString()),
                                                            whyRefused_);
    }
    bool event(QEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;

private:
    void beginTyping();
    void endTyping();
    bool isChanged() const;
    bool isTypedAnew() const; // numbers and dates
    bool refuse(const QString& why);
    void askAgain();
    void say(const QString& why); // in a line beside the field; empty = no more
    void setLeft(bool isLeft);
    void show(const QString& stored);
    void fit();

    Entry entry_;
    Typing typing_;
    QString start_;                  // the text as typing began
    std::optional<QString> refused_; // as typed last
    QString whyRefused_;
    static QPointer<QLabel> why_; // of whichever field: the next key, in whichever, takes it away
    QFont font_;
    bool editing_ = false; // the field has the focus and shows its text for editing
    bool isLeft_ = false;  // with a refused value, which still stands there
    bool storing_ = false;
    bool isClicked_ = false; // since the value was shown or stored
    bool rejected_ = false;  // the key just pressed
    bool lacksRoom_ = false; // a text: what that key brought, or a part of it
    bool dropped_ = false;   // a digit or a decimal sign found no room: what stands there is not the number meant
};

} // namespace windows
