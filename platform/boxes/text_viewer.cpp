#include "platform/boxes/text_viewer.h"

#include "platform/boxes/box_window.h"
#include "platform/boxes/boxes.h"
#include "platform/boxes/service.h"
#include "platform/boxes/text_area.h"
#include "platform/files/write_whole.h"
#include "platform/look/fonts.h"
#include "platform/look/palette.h"
#include "platform/look/pictures.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"

#include <QCoreApplication>
#include <QHBoxLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>

namespace boxes {
namespace {

class Viewer : public BoxWindow {
public:
    Viewer(const QString& file, const QString& text)
        : BoxWindow(file.section(u'\\', -1).section(u'/', -1), nullptr), file_(file), shown_(text)
    {
        auto* layout = new QVBoxLayout(this);
        layout->setContentsMargins(0, 0, 0, 0);
        layout->setSpacing(0);
        auto* bar = new QHBoxLayout;
        bar->setContentsMargins(12, 8, 12, 8);
        bar->setSpacing(8);
        layout->addLayout(bar);

        search_ = new QLineEdit(this);
        search_->setPlaceholderText(u"Find - Traži"_s);
        search_->setClearButtonEnabled(true);
        search_->setMinimumWidth(220);
        bar->addWidget(search_);
        addButton(*bar, u"Next - Dalje (F3)"_s, {}, [this] { find(); });
        found_ = new QLabel(this);
        found_->setStyleSheet(u"color: %1"_s.arg(windows::textColour({.text = 10}).name()));
        bar->addWidget(found_, 1);
        addButton(*bar, u"Print - Štampa"_s, u"11036"_s, [this] { print(); });
        addButton(*bar, u"Exit - Izlaz"_s, u"b_end"_s, [this] { finish(0); });

        constexpr int scrollBar = 20;
        text_ = new TextArea(text, windows::suiteFont(u"10.Courier"_s), room().width() - scrollBar, this);
        layout->addWidget(text_, 1);

        connect(search_, &QLineEdit::textEdited, this, [this] { find(true); });
        text_->setFocus();

        resize(QSize(std::max(text_->textWidth() + scrollBar, 860), 640).boundedTo(room()));
    }

protected:
    // Enter in the search field goes on to the next place; Up, Down and the page keys move the text.
    bool keyPressed(QKeyEvent& event) override
    {
        if (event.matches(QKeySequence::Find)) {
            search_->setFocus();
            search_->selectAll();
            return true;
        }
        if (event.matches(QKeySequence::Print)) {
            print();
            return true;
        }
        const bool searching = focusWidget() == search_;
        switch (event.key()) {
        case Qt::Key_F3: find(); return true;
        case Qt::Key_Return:
        case Qt::Key_Enter:
            if (searching)
                find();
            return searching;
        case Qt::Key_Up:
        case Qt::Key_Down:
        case Qt::Key_PageUp:
        case Qt::Key_PageDown:
            if (searching)
                text_->setFocus();
            return false;
        default: return BoxWindow::keyPressed(event);
        }
    }

private:
    template <class Clicked>
    void addButton(QHBoxLayout& bar, const QString& caption, const QString& picture, Clicked clicked)
    {
        QPushButton* button = boxButton(caption, this);
        button->setFocusPolicy(Qt::TabFocus);
        if (!picture.isEmpty())
            button->setIcon(windows::picture(picture).icon());
        connect(button, &QPushButton::clicked, this, clicked);
        bar.addWidget(button);
    }

    void print() { service().print({.file = file_, .text = shown_}); }

    // While typing the found place grows with the text.
    void find(bool typing = false)
    {
        const QString wanted = search_->text();
        found_->setText(wanted.isEmpty() || text_->find(wanted, typing) ? QString() : u"Nije nađeno"_s);
    }

    const QString file_, shown_;
    QLineEdit* search_;
    QLabel* found_;
    TextArea* text_;
};

} // namespace

void showTextFile(const QString& file)
{
    auto bytes = files::readWhole(file);
    if (!bytes)
        return C_GRESKA(u"Nema fajla:;"_s + file);
    const QString content = text::decode(*bytes);
    bytes.reset();
    Box<Viewer>(new Viewer(file, content))->run();
}

} // namespace boxes
