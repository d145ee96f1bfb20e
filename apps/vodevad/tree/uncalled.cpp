#include "apps/vodevad/tree/uncalled.h"

#include "platform/boxes/file_dialogs.h"

namespace tree {

QCursor ACUR()
{
    return Qt::PointingHandCursor;
}

void AKCIJA(const Node& node)
{
    const protocol::Place& place = node.place;
    const QStringList record = {place.JMBR, place.FIRMA, place.MESTO, place.OBJEKAT,
                                node.code,  node.name,   place.ADRESA};
    boxes::confirmation(
        u"%1\r%2\r%3\r"_s.arg(QString::number(int(node.level)), node.caption, record.join(u',').simplified()),
        u"Test"_s);
}

void __TREEMENU()
{
    boxes::chooseFileToOpen(u"Pictures"_s, {}, u"*.ICO (*.ICO);;*.BMP (*.BMP);;*.JPG (*.JPG);;*.* (*)"_s);
}

} // namespace tree
