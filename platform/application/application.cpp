#include "platform/application/application.h"

#include "platform/boxes/failure.h"
#include "platform/boxes/windows.h"
#include "platform/dates/user_dates.h"
#include "platform/look/pictures.h"
#include "platform/look/style.h"
#include "platform/modal/open_windows.h"

#include <QApplication>
#include <QThread>

namespace application {
namespace {

class Application : public QApplication {
public:
    using QApplication::QApplication;

    bool notify(QObject* receiver, QEvent* event) override
    {
        if (QThread::currentThread() != thread())
            return QApplication::notify(receiver, event);
        try {
            return QApplication::notify(receiver, event);
        } catch (...) {
            // The box comes later, because this may be the middle of painting. A timer that fails at every tick gets
            // one box at a time.
            if (!failure_) {
                failure_ = std::current_exception();
                QMetaObject::invokeMethod(
                    this, [this] { showFailure(); }, Qt::QueuedConnection);
            }
            return true;
        }
    }

    void showFailure()
    {
        if (failure_)
            boxes::showFailure(failure_);
        failure_ = nullptr;
    }

private:
    std::exception_ptr failure_;
};

} // namespace

int run(int& argc, char** argv, const Options& options, const std::function<int(const QStringList&)>& program)
{
    // A desktop's settings would put its own font over ours, and take the menus into a place where nobody shows them.
    QApplication::setDesktopSettingsAware(false);
    QApplication::setAttribute(Qt::AA_DontUseNativeMenuBar);
    Application application(argc, argv);
    if (const QLocale user = dates::userLocale(); user.language() == QLocale().language())
        QLocale::setDefault(user); // Qt itself writes the months of a Latin desktop in Cyrillic
    windows::applyLook(application);
    useIcon(options.icon);
    const boxes::Windows boxes;
    windows::guardInput();

    int result = 1;
    try {
        result = program(QApplication::arguments().mid(1));
    } catch (...) {
        boxes::showFailure(std::current_exception());
    }
    QApplication::sendPostedEvents(&application, QEvent::MetaCall); // the box for a failure in the very last event
    return result;
}

void useIcon(const QString& picture)
{
    QApplication::setWindowIcon(windows::picture(picture).icon());
}

} // namespace application
