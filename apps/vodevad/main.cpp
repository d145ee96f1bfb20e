// Starts the main program.
#include <QApplication>
#include <QWidget>

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    QWidget window;
    window.setWindowTitle(QStringLiteral("VODEVAD"));
    window.resize(1024, 700);
    window.show();
    return QApplication::exec();
}
