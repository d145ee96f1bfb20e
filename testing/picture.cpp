#include "testing/picture.h"

#include "platform/text/literals.h"

#include <QDir>
#include <QPixmap>
#include <QWidget>

void savePicture(QWidget& window, const QString& name)
{
    const QString folder = qEnvironmentVariable("SCREENS_FOLDER", QStringLiteral(SCREENS_FOLDER));
    QDir().mkpath(folder);
    window.grab().save(folder + '/' + name + u".png"_s);
}
