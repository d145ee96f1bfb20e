// The themes in the running program. Each leaves a picture of the window and of a menu.
#include "apps/galvina/organizer/organizer_for_tests.h"
#include "apps/galvina/themes/scheme_style.h"
#include "apps/galvina/themes/schemes.h"
#include "testing/picture.h"

#include <QDockWidget>
#include <QMenuBar>
#include <QTabWidget>
#include <QToolBar>

namespace galvina {
namespace {

class Themes : public OrganizerTest {
protected:
    ~Themes() override { useScheme(nullptr); }

    void choose(int index) const
    {
        QAction* item = window().menus().Themes->actions().at(index);
        item->trigger();
        ASSERT_TRUE(soon([&] { return window().options().ThemeName == item->text(); }));
        QCoreApplication::processEvents();
    }

    QColor menuBarColour() const
    {
        const QImage bar = window().menuBar()->grab().toImage();
        return bar.pixelColor(bar.width() - 5, 5);
    }
};

TEST_F(Themes, EachColoursTheWindowAndTheChosenOneOutlivesARestart)
{
    rig::makePhoto(photos / u"a.jpg"_s, {64, 48}, {u"-IPTC:City=Ruma"_s});
    start();
    select({u"a.jpg"_s});
    window().panels().PAGES_VIEWER->setCurrentIndex(1);
    const QColor plain = menuBarColour();
    QMenu& view = *window().menuBar()->actions().at(2)->menu();
    for (int index = 1; const Scheme& scheme : schemes()) {
        choose(index);
        EXPECT_EQ(menuBarColour(), QColor(scheme.DockFace)) << index;
        view.setActiveAction(&window().action(act_Subfolders));
        savePicture(window(), u"photo-theme-%1"_s.arg(index, 2, 10, QChar(u'0')));
        savePicture(view, u"photo-theme-%1-menu"_s.arg(index++, 2, 10, QChar(u'0')));
    }

    choose(1);
    window().close();
    useScheme(nullptr);
    start();
    EXPECT_TRUE(window().menus().Themes->actions().at(1)->isChecked());
    QWidget& button = *window().menus().bars[0]->widgetForAction(&window().action(act_view_list));
    button.setAttribute(Qt::WA_UnderMouse);
    const QImage hot = button.grab().toImage();
    EXPECT_EQ(hot.pixelColor(2, 0), QColor(0x000080));
    EXPECT_EQ(hot.pixelColor(2, 1), QColor(0xFFF4CC));
    EXPECT_EQ(hot.pixelColor(2, hot.height() - 2), QColor(0xFFD091));

    choose(0);
    EXPECT_EQ(menuBarColour(), plain);
    EXPECT_EQ(window().panels().Bar_Preview->palette().window().color(), QPalette().window().color());
}

} // namespace
} // namespace galvina
