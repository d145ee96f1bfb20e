#include "apps/galvina/dialogs/about.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/language/language.h"

#include <QGridLayout>

namespace galvina {

TForm_About::TForm_About(TFullOptions& options, QWidget* owner)
    : Dialog(options, u"Form_About"_s, programName + u" - "_s + translated(u"About"_s), owner)
{
    auto* picture = new QLabel;
    picture->setPixmap(icon(u"app_galvina"_s).pixmap(88, 88));
    auto* name = new QLabel(programName);
    enlargeFont(*name, 1.6);
    auto* version = new QLabel(u"Build: 010 Date: 21 Mar 2006"_s);
    enlargeFont(*version, 1);

    auto* grid = new QGridLayout;
    grid->setContentsMargins(6, 10, 16, 0);
    grid->setHorizontalSpacing(18);
    grid->addWidget(picture, 0, 0, 2, 1);
    grid->addWidget(name, 0, 1, Qt::AlignBottom);
    grid->addWidget(version, 1, 1, Qt::AlignTop);
    body().addLayout(grid);
    addAcceptButton();
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

} // namespace galvina
