#include "apps/vodevad/books/venue_folder.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/file_boxes.h"
#include "platform/boxes/file_dialogs.h"
#include "platform/windows/form.h"

#include <QPointer>
#include <QScopeGuard>

namespace books {

Wish askViewOrForming(const QString& text, const QString& title)
{
    const int button = boxes::ALERTBOX({.text = text,
                                        .buttons = QStringList{u"View"_s, u"Forming"_s, u"Cancel"_s},
                                        .icon = boxes::icons::question,
                                        .title = title,
                                        .font = u"H"_s,
                                        .colour = u"B"_s});
    return button == 1 ? Wish::View : button == 2 ? Wish::Forming : Wish::Cancel;
}

void pickFiles(const QString& folder, const QString& title, const QString& filter,
               const std::function<void(const QString&)>& show)
{
    if (!boxes::makeFolderOrReport(folder))
        return;
    const QPointer<QWidget> window = windows::Form::top();
    if (window)
        window->setWindowState(window->windowState() | Qt::WindowMinimized);
    const auto restore = qScopeGuard([&] {
        if (window && window->isVisible()) {
            window->setWindowState(window->windowState() & ~Qt::WindowMinimized);
            window->activateWindow();
        }
    });
    for (QString file; !(file = boxes::chooseFileToOpen(title, folder, filter)).isEmpty();)
        show(file);
}

} // namespace books
