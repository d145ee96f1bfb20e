// The viewer, from the main window.
#include "apps/galvina/viewer/viewer.h"

#include "apps/galvina/organizer/organizer_for_tests.h"
#include "platform/files/paths.h"
#include "testing/picture.h"
#include "testing/window_steps.h"

#include <QApplication>
#include <QComboBox>
#include <QMenu>
#include <QScrollBar>
#include <QSlider>
#include <QTabWidget>
#include <QToolBar>

namespace galvina {
namespace {

class Viewer : public OrganizerTest {
protected:
    using enum TForm_ViewerFull::Panel;

    void open(const QString& name)
    {
        start();
        select({name});
        run(act_viewer_full);
        ASSERT_TRUE(soon([&] { return viewer = dynamic_cast<TForm_ViewerFull*>(QApplication::activeWindow()); }));
    }

    void press(Qt::Key key) const { QTest::keyClick(viewer->windowHandle(), key); }
    void command(QAction* ViewerActions::*action) const { (viewer->commands().*action)->trigger(); }
    QString panel(int number) const { return viewer->status().text(number); }
    QImage shown() const { return viewer->view().image(); }
    QImage stored(const QString& name) const { return Decode_BitMap(photos / name).value().image; }
    QPoint inView(QPoint inPicture) const { return viewer->view().toView().map(inPicture); }

    // The part of the screen on which the picture lies.
    QImage painted() const
    {
        return viewer->view().viewport()->grab(viewer->view().toView().mapRect(shown().rect())).toImage();
    }

    void drag(QPoint from, QPoint to, Qt::MouseButton button = Qt::LeftButton) const
    {
        const QPoint corner = viewer->view().viewport()->mapTo(viewer, QPoint());
        QTest::mousePress(viewer->windowHandle(), button, {}, corner + from);
        QTest::mouseMove(viewer->windowHandle(), corner + to);
        QTest::mouseRelease(viewer->windowHandle(), button, {}, corner + to);
    }

    void turnWheel(int delta) const
    {
        QWheelEvent turn({9, 9}, {9, 9}, {}, {0, delta}, {}, {}, Qt::NoScrollPhase, false);
        QApplication::sendEvent(viewer, &turn);
    }

    void expectLosslessSave()
    {
        boxes.expect(u"Save Changes?"_s);
        boxes.expect(u"Jpeg Lossless Transform"_s);
    }

    TForm_ViewerFull* viewer = nullptr;
};

// Of the dialog that asks for a folder: the tree finds a typed name only when the keys follow one another fast.
void intoField(QWidget& dialog)
{
    dialog.findChild<QComboBox*>(u"folder"_s)->setFocus();
}

TEST_F(Viewer, GoesRoundTheListAndLeavesNoPictureUnderTheNameOfAnother)
{
    rig::makePhoto(photos / u"a.jpg"_s, {1600, 1200});
    photos.write(u"b.jpg"_s, "no picture");
    rig::makePhoto(photos / u"c.jpg"_s, {96, 64}, {u"-EXIF:Orientation#=6"_s});
    open(u"c.jpg"_s);
    EXPECT_FALSE(window().isVisible());
    EXPECT_EQ(panel(Position) + u' ' + panel(Dimensions) + u' ' + panel(Scale), u"3/3 64x96 100%");
    EXPECT_EQ(rig::cornersOf(painted()), u"BRWG");

    press(Qt::Key_PageDown);
    EXPECT_EQ(panel(Path), files::shown(photos / u"a.jpg"_s));
    EXPECT_EQ(rig::cornersOf(painted()), u"RGBW");
    savePicture(*viewer, u"photo-viewer"_s);

    turnWheel(-60);
    EXPECT_EQ(panel(Position), u"1/3");
    turnWheel(-60);
    EXPECT_EQ(panel(Position), u"2/3");
    EXPECT_TRUE(shown().isNull());
    EXPECT_FALSE(viewer->commands().mod_Rotate_Right->isEnabled());
    EXPECT_FALSE(viewer->commands().viewer_file_SaveAs->isEnabled());

    press(Qt::Key_Home);
    press(Qt::Key_PageUp);
    EXPECT_EQ(panel(Position), u"3/3");
    command(&ViewerActions::act_view_SlideShow);
    EXPECT_TRUE(soon([&] { return panel(Position) == u"1/3"_s; }));
    press(Qt::Key_Escape);
    EXPECT_TRUE(window().isVisible() && !viewer->isVisible());
    EXPECT_FALSE(viewer->commands().act_view_SlideShow->isChecked());
    EXPECT_EQ(list().GetFocusedFilename(), photos / u"c.jpg"_s) << "the list stands as it was";
}

TEST_F(Viewer, ZoomsAndPansAndKeepsALockedScaleOverARestart)
{
    rig::makePhoto(photos / u"a.jpg"_s, {1600, 1200});
    rig::makePhoto(photos / u"b.jpg"_s, {96, 64});
    open(u"a.jpg"_s);
    command(&ViewerActions::mode_Grid);
    EXPECT_EQ(viewer->view().selection(), QRect({}, viewer->view().maximumViewportSize()));
    command(&ViewerActions::mode_Viewer);
    command(&ViewerActions::act_FullSize);
    press(Qt::Key_Plus);
    QCoreApplication::processEvents(); // the scroll bars come, which must not fit the picture anew
    EXPECT_EQ(panel(Scale), u"110%");
    const QPoint corner = inView({0, 0});
    drag({100, 100}, {130, 90});
    press(Qt::Key_Down);
    EXPECT_EQ(inView({0, 0}) - corner, QPoint(30, -30));

    drag({200, 100}, {60, 100}, Qt::RightButton);
    EXPECT_EQ(panel(Scale), u"250%");
    EXPECT_FALSE(QApplication::activePopupWidget());
    drag({200, 100}, {197, 100}, Qt::RightButton);
    ASSERT_EQ(QApplication::activePopupWidget(), viewer->commands().RM_ViewerFull);
    viewer->commands().RM_ViewerFull->close();

    command(&ViewerActions::act_ZoomZock);
    viewer->commands().Full_Edit_Tools->hide();
    command(&ViewerActions::act_view_FullScreen);
    EXPECT_FALSE(viewer->commands().Full_View_Tools->isVisible());
    viewer->close();
    open(u"b.jpg"_s);
    EXPECT_EQ(panel(Scale), u"250%");
    EXPECT_TRUE(viewer->commands().Full_View_Tools->isVisible());
    EXPECT_FALSE(viewer->commands().Full_Edit_Tools->isVisible());
}

TEST_F(Viewer, SavesTurnsOnceAndOnlyWhenAsked)
{
    rig::makePhoto(photos / u"a.jpg"_s, {96, 64});
    open(u"a.jpg"_s);
    for (const auto action : {&ViewerActions::mod_Flip_Vertical, &ViewerActions::mod_Rot_Left,
                              &ViewerActions::mod_Flip_Horizontal, &ViewerActions::mod_Rotate_Right})
        command(action);
    press(Qt::Key_PageDown); // together they change nothing, so there is no question

    command(&ViewerActions::mod_Rotate_Right);
    boxes.expect(u"Save Changes?"_s, 2, [&] { turnWheel(-120); });
    press(Qt::Key_PageDown);
    EXPECT_EQ(rig::cornersOf(shown()), u"RGBW");
    EXPECT_FALSE(viewer->commands().mod_Flip_Vertical->isChecked());

    command(&ViewerActions::mod_Rotate_Right);
    boxes.expectFile(u"a.jpg"_s, photos / u"a.jpg"_s);
    boxes.expect(u"Jpeg Lossless Transform"_s);
    command(&ViewerActions::viewer_file_SaveAs);
    EXPECT_EQ(rig::cornersOf(stored(u"a.jpg"_s)), u"BRWG");

    command(&ViewerActions::mod_Flip_Horizontal);
    command(&ViewerActions::mod_Rotate_Right);
    const auto toCity = [](QWidget& editor) { editor.findChild<QWidget*>(u"TE_City"_s)->setFocus(); };
    window().options().Tag_Editor_ADV_TabIndex = 2;
    WindowSteps steps{{.window = "Tag Editor", .look = toCity, .keys = "Zemun", .click = "Save"}};
    command(&ViewerActions::act_Edit_TagEditor);
    EXPECT_EQ(rig::cornersOf(shown()), u"GRWB");
    expectLosslessSave();
    viewer->close();
    EXPECT_EQ(rig::cornersOf(stored(u"a.jpg"_s)), u"GRWB");
    EXPECT_TRUE(photos.read(u"a.jpg"_s).contains("Zemun"));
}

TEST_F(Viewer, ACopyIsThatOfTheFileOnTheDiskAndAsksNothingAboutThePicture)
{
    rig::makePhoto(photos / u"a.jpg"_s, {96, 64});
    ASSERT_TRUE(QDir(photos.path()).mkdir(u"kept"_s));
    open(u"a.jpg"_s);
    command(&ViewerActions::mod_Rotate_Right);
    WindowSteps steps{{.window = "Copy", .look = intoField, .keys = "{Ctrl+A}" + photos / u"kept"_s + "{Enter}"},
                      {.window = "Resize", .keys = "{Esc}"}};
    command(&ViewerActions::act_edit_Copy_to_Folder);
    command(&ViewerActions::mod_Resize_Image);
    EXPECT_EQ(photos.read(u"kept/a.jpg"_s), photos.read(u"a.jpg"_s));
    EXPECT_EQ(rig::cornersOf(shown()), u"BRWG");
    expectLosslessSave();
    viewer->close();
    EXPECT_EQ(rig::cornersOf(stored(u"a.jpg"_s)), u"BRWG");
}

TEST_F(Viewer, KeepsTheChangesUntilTheyAreSavedAndTheOldFileWhenThatIsAnother)
{
    ASSERT_TRUE(rig::quarters({96, 64}).save(photos / u"a.tiff"_s));
    open(u"a.tiff"_s);
    command(&ViewerActions::mod_Rotate_Right);
    boxes.expect(u"Save Changes?"_s);
    boxes.expect(u"Unknown encode format!"_s);
    EXPECT_FALSE(viewer->close());

    boxes.expectFile(u"a.tiff"_s, photos / u"c.png"_s);
    command(&ViewerActions::viewer_file_SaveAs);
    EXPECT_EQ(rig::cornersOf(stored(u"c.png"_s)), u"BRWG");
    EXPECT_EQ(rig::cornersOf(shown()), u"BRWG");
    EXPECT_TRUE(viewer->close()) << "what is stored is not offered again";
}

TEST_F(Viewer, CropsToTheSelectionAndKeepsOnlyConfirmedColours)
{
    const QImage original = rig::quarters({200, 100});
    ASSERT_TRUE(original.save(photos / u"a.png"_s));
    open(u"a.png"_s);
    command(&ViewerActions::mode_Grid);
    EXPECT_EQ(viewer->view().selection(), original.rect());
    drag(inView({0, 0}), inView({40, 20}));
    drag(inView({200, 60}), inView({260, 60}));
    drag(inView({100, 60}), inView({90, 95}));
    EXPECT_EQ(panel(Scale), u"X: 30 Y: 20 W: 160 H: 80");
    savePicture(*viewer, u"photo-viewer-selection"_s);
    command(&ViewerActions::mod_Rotate_Right);
    command(&ViewerActions::mod_Crop);
    const QImage cropped = Orientation(Angle::Right).applied(original.copy(30, 20, 160, 80));
    EXPECT_TRUE(shown() == cropped);
    EXPECT_FALSE(viewer->commands().mod_Crop->isEnabled());

    const auto turnsTo = [&](QRgb colour) {
        return [this, colour](QWidget&) { EXPECT_TRUE(soon([&] { return shown().pixel(9, 9) == colour; })); };
    };
    const auto redThenBlack = [](QWidget& dialog) {
        const auto* pages = dialog.findChild<QTabWidget*>();
        pages->widget(0)->findChildren<QSlider*>().first()->setValue(255);
        pages->widget(1)->findChildren<QSlider*>().last()->setValue(255);
    };
    WindowSteps steps{{.window = "Brightness Contrast", .picture = "photo-brightness", .keys = "{Tab}-100{Enter}"},
                      {.window = "Brightness Contrast", .look = turnsTo(qRgb(128, 128, 128)), .keys = "{Esc}"},
                      {.window = "Adjust Color", .picture = "photo-adjust-colour", .look = redThenBlack},
                      {.look = turnsTo(qRgb(0, 0, 0)), .click = "Cancel"},
                      {.window = "Hue - Saturation", .picture = "photo-hue", .keys = "{Tab}{Tab}{Home}{Enter}"}};
    command(&ViewerActions::mod_Brigthness);
    command(&ViewerActions::mod_Colorize);
    EXPECT_TRUE(shown() == cropped);
    command(&ViewerActions::mod_HueSaturation);
    const QImage grey = shown();
    EXPECT_TRUE(grey.allGray() && grey.size() == cropped.size());
    boxes.expect(u"Save Changes?"_s);
    viewer->close();
    EXPECT_TRUE(stored(u"a.png"_s) == grey);
}

TEST_F(Viewer, MovesTheFileWithItsChangesAndGoesOnWithTheNext)
{
    rig::makePhoto(photos / u"a.jpg"_s, {96, 64});
    rig::makePhoto(photos / u"b.jpg"_s, {48, 32});
    ASSERT_TRUE(QDir(photos.path()).mkdir(u"kept"_s));
    open(u"a.jpg"_s);
    command(&ViewerActions::mod_Rotate_Right);
    expectLosslessSave();
    const WindowStep chooseFolder{
        .window = "Move", .look = intoField, .keys = "{Ctrl+A}" + photos / u"kept"_s + "{Enter}"};
    WindowSteps steps{chooseFolder, chooseFolder};
    command(&ViewerActions::act_Edit_Move_to_Folder);
    EXPECT_EQ(rig::cornersOf(stored(u"kept/a.jpg"_s)), u"BRWG");
    EXPECT_EQ(panel(Position) + u' ' + panel(Dimensions), u"1/1 48x32");
    command(&ViewerActions::act_Edit_Move_to_Folder);
    EXPECT_TRUE(soon([&] { return window().isVisible(); }));
    EXPECT_EQ(listed(), u"kept");
}

} // namespace
} // namespace galvina
