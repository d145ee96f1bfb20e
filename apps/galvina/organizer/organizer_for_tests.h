// For tests: the whole organizer, with a program folder and a folder of photos of its own.
#pragma once

#include "apps/galvina/images/photos_for_tests.h"
#include "apps/galvina/organizer/organizer.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"

#include <QDir>
#include <QTest>

#include <gtest/gtest.h>

namespace galvina {

class OrganizerTest : public testing::Test {
protected:
    // Closes the one that runs, and starts it on the folder of photos or on the one it showed last.
    void start(bool browse = true)
    {
        if (organizer_)
            window().close();
        organizer_.reset();
        organizer_ = std::make_unique<Organizer>();
        window().activateWindow();
        ASSERT_TRUE(QTest::qWaitForWindowActive(&window(), patience));
        if (browse)
            window().scan().SetFolder_Browise(photos.path());
        list().tellChanges();
    }

    TForm_main& window() const { return organizer_->window(); }
    FileList& list() const { return window().files(); }
    void run(Act act) const { window().action(act).trigger(); }
    QString result() const { return window().status().text(StatusBar::lastItem); }

    void select(QStringList names) const
    {
        for (QString& name : names)
            name = photos / name;
        list().select(names);
        list().tellChanges();
    }

    QString listed() const
    {
        QStringList names;
        for (const FileEntry& entry : list().entries())
            names += QDir(photos.path()).relativeFilePath(entry.path);
        return names.join(u' ');
    }

    void key(Qt::Key key, Qt::KeyboardModifiers modifiers = {}) const
    {
        if (!window().isActiveWindow()) { // there is no window manager, and a slow job has had a window of its own
            window().activateWindow();
            EXPECT_TRUE(QTest::qWaitForWindowActive(&window(), patience));
        }
        QTest::keyClick(window().windowHandle(), key, modifiers);
        QCoreApplication::processEvents();
    }

    void type(const QString& text) const
    {
        for (const QChar c : text)
            QTest::sendKeyEvent(QTest::Click, window().windowHandle(), Qt::Key_A, QString(c), Qt::NoModifier);
    }

    [[nodiscard]] static bool soon(const std::function<bool()>& condition)
    {
        return QTest::qWaitFor(condition, patience);
    }

    static constexpr int patience = 60000; // milliseconds
    ProgramFolder program;
    TemporaryFolder photos;
    ScriptedBoxes boxes;

private:
    std::unique_ptr<Organizer> organizer_;
};

} // namespace galvina
