#include "apps/vodevad/books/venue_folder.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/file_boxes.h"
#include "platform/boxes/file_dialogs.h"
#include "platform/files/paths.h"
#include "platform/text/dates.h"
#include "platform/windows/form.h"

#include <QDirIterator>
#include <QFileInfo>
#include <QPointer>
#include <QScopeGuard>

namespace books {

Wish askViewOrForming(const QString& folder, const QString& text, const QString& title)
{
    const int button = boxes::ALERTBOX({.text = text,
                                        .buttons = QStringList{u"View"_s, u"Forming"_s, u"Cancel"_s},
                                        .icon = boxes::icons::question,
                                        .title = title,
                                        .font = u"H"_s,
                                        .colour = u"B"_s});
    if (button != 1 && button != 2)
        return Wish::Cancel;
    const bool hasCities = !QDir(files::native(folder)).entryList({u"[[]*"_s}, QDir::Dirs).isEmpty();
    return button == 1 && hasCities ? Wish::View : Wish::Forming;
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
    QDate formed; // last month's lists look like today's; received packages lie beside them
    for (QDirIterator lists(files::native(folder), {u"[[]*"_s}, QDir::Files, QDirIterator::Subdirectories);
         lists.hasNext();)
        formed = std::max(formed, lists.nextFileInfo().lastModified().date());
    const QString dated = u"Formed %1 :: %2"_s.arg(text::dateText(formed), title);
    QString start = folder; // then that of the city, where mostly the next one lies
    for (QString file; !(file = boxes::chooseFileToOpen(dated, start, filter)).isEmpty();
         start = QFileInfo(file).path())
        show(file);
}

} // namespace books
