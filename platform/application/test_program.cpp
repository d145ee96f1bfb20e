// An ordinary Qt program for application_test.cpp: plays the story that its argument names and prints what happens.
#include "platform/application/application.h"
#include "platform/boxes/boxes.h"
#include "platform/modal/modal.h"
#include "platform/text/literals.h"

#include <QApplication>
#include <QCloseEvent>
#include <QTimer>

#include <csignal>
#include <cstdio>
#include <stdexcept>

namespace {

class Window : public QWidget {
public:
    bool refuses = false;
    bool endsWithBox = false;

private:
    void closeEvent(QCloseEvent* event) override
    {
        std::fputs(refuses ? "refused;" : "closed;", stdout);
        event->setAccepted(!refuses);
        if (endsWithBox)
            boxes::C_PORUKA(u"Not saved"_s);
        if (refuses)
            QTimer::singleShot(100, this, [this] {
                std::fputs("goes on;", stdout);
                refuses = false;
                close();
            });
    }
};

void afterEachBox(const std::function<void()>& next)
{
    auto* timer = new QTimer(qApp);
    QObject::connect(timer, &QTimer::timeout, [next] {
        for (QWidget* widget : QApplication::topLevelWidgets()) {
            if (auto* box = dynamic_cast<windows::ModalWindow*>(widget); box && box->isRunning()) {
                std::fputs("box;", stdout);
                box->end();
                next();
            }
        }
    });
    timer->start(10);
}

int play(const QStringList& arguments)
{
    const QString story = arguments.value(0);
    if (story == u"start throws") {
        afterEachBox([] {});
        throw std::runtime_error("no disk");
    }
    Window window;
    window.refuses = story == u"signal refused";
    window.endsWithBox = story == u"box at the end";
    window.show();
    afterEachBox([&] {
        if (!window.endsWithBox)
            QTimer::singleShot(10, &window, &QWidget::close);
    });
    QTimer::singleShot(0, &window, [&] {
        if (window.endsWithBox)
            window.close();
        else if (story == u"box")
            boxes::C_PORUKA(u"Hello"_s);
        else if (story == u"slot throws")
            throw std::runtime_error("no disk");
        else
            std::raise(SIGTERM);
    });
    return QApplication::exec();
}

} // namespace

int main(int argc, char** argv)
{
    return application::run(argc, argv, {}, play);
}
