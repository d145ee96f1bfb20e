#include "apps/galvina/dialogs/options_dialog.h"

#include <QTabWidget>
#include <QVBoxLayout>

namespace galvina {

TFormOptions::TFormOptions(TFullOptions& options, QWidget* owner)
    : Dialog(options, u"FormOptions"_s, u"Options"_s, owner)
{
    setHeading(u"Options"_s, {}, u"gear"_s);
    auto* pages = new QTabWidget;
    for (const QString& page : {u"Common"_s, u"Viewer"_s, u"Advanced"_s})
        pages->addTab(new QWidget, page);
    body().addWidget(pages);
    addAcceptButton();
    addCancelButton();
    resize(460, 360);
}

} // namespace galvina
