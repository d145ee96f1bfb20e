// Leaves a picture of a window in build/screens/, to be looked at after a test run.
#pragma once

#include <QString>

class QWidget;

void savePicture(QWidget& window, const QString& name); // name without extension, such as "account-new-reading"
