// The tag panel and the tag editor, judged by exiftool.
#include "apps/galvina/organizer/organizer_for_tests.h"
#include "apps/galvina/tag_panel/tag_fields.h"
#include "testing/picture.h"
#include "testing/window_steps.h"

#include <QCheckBox>
#include <QComboBox>
#include <QLineEdit>
#include <QTabWidget>

namespace galvina {
namespace {

class Tags : public OrganizerTest {
protected:
    void SetUp() override
    {
        rig::makePhoto(photos / u"a.jpg"_s, {64, 48},
                       {u"-Make=Nadir"_s, u"-Model=N 70"_s, u"-DateTimeOriginal=2012:11:07 14:05:00"_s,
                        u"-IPTC:ObjectName=First"_s, u"-IPTC:Keywords=sea"_s, u"-IPTC:Credit=Mira"_s,
                        u"-IPTC:Caption-Abstract=two\nlines"_s, u"-IPTC:Keywords="_s + QString(64, u'k')});
        rig::makePhoto(photos / u"b.jpg"_s, {64, 48}, {u"-IPTC:ObjectName=Second"_s, u"-IPTC:Keywords=hill"_s});
        start();
        window().panels().PAGES_VIEWER->setCurrentIndex(1);
    }

    QString tags(const QString& name, const QString& form) const
    {
        return rig::exiftool({u"-q"_s, u"-f"_s, u"-p"_s, form, photos / name}).trimmed();
    }

    void enter(const QString& field, const QString& text) const
    {
        window().findChild<QWidget*>(field)->setFocus();
        key(Qt::Key_A, Qt::ControlModifier);
        key(Qt::Key_Backspace);
        type(text);
    }

    static void tick(QWidget& in, const QString& field)
    {
        in.findChild<QWidget*>(field)->parentWidget()->findChild<QCheckBox*>()->click();
    }
};

TEST_F(Tags, ThePanelWritesOnlyWhatWasChanged)
{
    select({u"a.jpg"_s});
    EXPECT_EQ(window().status().text(1), u"2012.11.07 [14:05:00]"_s);
    const QString rest = u"$ObjectName|$Keywords|$Credit|$Caption-Abstract|$DateTimeOriginal"_s;
    const QString before = tags(u"a.jpg"_s, rest);
    enter(u"TE_City"_s, u"Novi Sad"_s);
    savePicture(window(), u"photo-main-editor"_s);
    key(Qt::Key_S, Qt::ControlModifier);
    EXPECT_EQ(result(), u"Save Tags... OK (1 done)"_s);
    EXPECT_EQ(tags(u"a.jpg"_s, u"$City|"_s + rest), u"Novi Sad|"_s + before);
    EXPECT_EQ(window().options().histories.values(u"TE_City"_s), QStringList{u"Novi Sad"_s});
    type(u" 2"_s);
    EXPECT_EQ(window().findChild<HistoryCombo*>(u"TE_City"_s)->text(), u"Novi Sad 2"_s) << "the cursor stays";

    enter(u"TE_Date"_s, u"2012.11.31"_s);
    boxes.expect(u"Invalid Date Format (YYYY.MM.DD)!"_s);
    run(act_Edit_SaveTag);
    enter(u"TE_Date"_s, u"2013-01-30"_s);
    run(act_Edit_SaveTag);
    EXPECT_EQ(tags(u"a.jpg"_s, u"$DateTimeOriginal"_s), u"2013:01:30 14:05:00"_s);

    enter(u"TE_City"_s, u"for the first photo"_s);
    list().select({photos / u"b.jpg"_s});
    run(act_Edit_SaveTag); // at once, and nothing is asked
    EXPECT_EQ(tags(u"a.jpg"_s, u"$City"_s), u"Novi Sad 2"_s);
    EXPECT_EQ(tags(u"b.jpg"_s, u"$City"_s), u"-"_s);

    select({u"a.jpg"_s});
    auto* city = window().findChild<HistoryCombo*>(u"TE_City"_s);
    city->setFocus();
    key(Qt::Key_Down); // meant for the next photo
    city->hidePopup();
    EXPECT_EQ(city->text(), u"Novi Sad 2"_s);

    select({u"b.jpg"_s}); // undated: it can be saved, and does not get the date of the one before
    enter(u"TE_Title"_s, {});
    run(act_Edit_SaveTag);
    EXPECT_EQ(tags(u"b.jpg"_s, u"$ObjectName|$DateCreated|$Keywords"_s), u"-|-|hill"_s);
}

TEST_F(Tags, APhotoThatGetsANewNameKeepsWhatIsTypedInItsFields)
{
    select({u"a.jpg"_s});
    enter(u"TE_City"_s, u"Bor"_s);
    list().setFocus();
    list().editName();
    type(u"z"_s);
    run(act_Edit_SaveTag);
    EXPECT_EQ(tags(u"z.jpg"_s, u"$City"_s), u"Bor"_s);
}

TEST_F(Tags, SeveralFilesGetTheTickedFieldsAndTheClosingLineIsTrue)
{
    photos.write(u"broken.jpg"_s, "no photo");
    photos.write(u"c.png"_s, "x");
    run(act_file_refresh);
    select({u"c.png"_s});
    EXPECT_FALSE(window().findChild<QWidget*>(u"TE_Title"_s)->isEnabled()) << "it takes no tags";
    select({u"a.jpg"_s});
    run(act_edit_Select_All);
    list().tellChanges();
    tick(window(), u"TE_Keys"_s);
    window().findChild<QWidget*>(u"TE_Keys"_s)->parentWidget()->findChildren<QCheckBox*>().last()->click();
    enter(u"TE_Keys"_s, u"sun"_s);
    savePicture(window(), u"photo-main-several"_s);
    boxes.expect(u"broken.jpg"_s);
    run(act_Edit_SaveTag);
    EXPECT_EQ(result(), u"Save Tags... 2 done, 1 failed, 1 skipped"_s);
    EXPECT_EQ(tags(u"b.jpg"_s, u"$ObjectName|$Keywords"_s), u"Second|hill, sun"_s);

    const QSize size = window().size();
    select({u"b.jpg"_s});
    QCoreApplication::processEvents();
    EXPECT_EQ(window().size(), size);
    enter(u"TE_City"_s, u"Novi Sad"_s);
    key(Qt::Key_Home);
    key(Qt::Key_Delete, Qt::ControlModifier);
    EXPECT_EQ(window().findChild<HistoryCombo*>(u"TE_City"_s)->text(), u"Sad"_s);
    enter(u"TE_City"_s, {});
    list().setFocus();
    list().editName();
    key(Qt::Key_Delete, Qt::ControlModifier);
    EXPECT_EQ(list().currentWidget()->findChild<QLineEdit*>()->text(), u"jpg"_s);
    key(Qt::Key_Escape);
    boxes.expect(u"Delete the tags of 1"_s, 2);
    key(Qt::Key_Delete, Qt::ControlModifier);
    EXPECT_EQ(tags(u"b.jpg"_s, u"$ObjectName"_s), u"Second"_s);
    boxes.expect(u"Delete the tags of 1"_s);
    run(act_Edit_DeleteTag);
    EXPECT_EQ(tags(u"b.jpg"_s, u"$ObjectName"_s), u"-"_s);
    EXPECT_EQ(window().findChild<HistoryCombo*>(u"TE_Title"_s)->text(), QString());
}

TEST_F(Tags, ATickedFieldIsWrittenWhateverStandsInItAndANewSelectionHasNoTicks)
{
    select({u"b.jpg"_s});
    enter(u"TE_City"_s, u"Bor"_s);
    run(act_Edit_SaveTag);
    select({u"a.jpg"_s, u"b.jpg"_s});
    const auto* title = window().findChild<QWidget*>(u"TE_Title"_s);
    QTest::mouseClick(window().windowHandle(), Qt::LeftButton, {}, title->mapTo(&window(), title->rect().center()));
    EXPECT_FALSE(title->isEnabled());
    tick(window(), u"TE_Title"_s); // "First"
    tick(window(), u"TE_City"_s);  // empty
    tick(window(), u"TE_Date"_s);
    enter(u"TE_Date"_s, {});
    run(act_Edit_SaveTag);
    EXPECT_EQ(tags(u"b.jpg"_s, u"$ObjectName|$City"_s), u"First|-"_s);
    EXPECT_EQ(tags(u"a.jpg"_s, u"$DateTimeOriginal"_s), u"2012:11:07 14:05:00"_s);

    tick(window(), u"TE_Title"_s);
    photos.write(u"c.jpg"_s, "x");
    run(act_file_refresh);
    run(act_edit_Select_All);
    list().tellChanges();
    EXPECT_FALSE(title->isEnabled()) << "else others get this title too";
}

TEST_F(Tags, WhatThePhotoDoesNotTakeStaysInThePanel)
{
    select({u"b.jpg"_s});
    enter(u"TE_City"_s, u"Bor"_s);
    enter(u"TE_Time"_s, u"14:05:00"_s);
    boxes.expect(u"A time cannot be stored without a date."_s);
    run(act_Edit_SaveTag);
    EXPECT_EQ(tags(u"b.jpg"_s, u"$City|$TimeCreated"_s), u"Bor|-"_s);

    select({u"a.jpg"_s});
    auto* headline = window().findChild<HistoryCombo*>(u"TE_Headline"_s);
    headline->setText(QString(70'000, u'x'));
    boxes.expect(u"The tags are too long for a JPEG file."_s);
    run(act_Edit_SaveTag);
    EXPECT_EQ(headline->text().size(), 70'000);
}

TEST_F(Tags, AnEarlierTitleCanBeGivenBackOnAMemoryCardThatKeepsNoExactTimes)
{
    select({u"b.jpg"_s});
    for (const QString& title : {u"Ana"_s, u"Iva"_s, u"Ana"_s}) {
        const QDateTime listed = QFileInfo(photos / u"b.jpg"_s).lastModified();
        QFile file(photos / u"b.jpg"_s);
        ASSERT_TRUE(file.open(QIODevice::ReadWrite)
                    && file.setFileTime(listed.addMSecs(-1), QFileDevice::FileModificationTime));
        file.close(); // saving adds the millisecond again
        enter(u"TE_Title"_s, title);
        run(act_Edit_SaveTag);
        EXPECT_EQ(tags(u"b.jpg"_s, u"$ObjectName"_s), title);
    }
}

TEST_F(Tags, TheEditorLimitsTypingButCutsNothingThatItLoaded)
{
    select({u"a.jpg"_s});
    const QString rest = u"$Keywords|$Caption-Abstract|$DateTimeOriginal"_s;
    const QString before = tags(u"a.jpg"_s, rest);
    WindowSteps steps{
        {.window = "Tag Editor", .picture = "photo-tags-camera", .keys = "{Ctrl+Tab}"},
        {.look =
             [](QWidget& editor) {
                 auto* keys = editor.findChild<HistoryCombo*>(u"TE_Keys"_s);
                 const QString loaded = keys->text();
                 EXPECT_EQ(loaded.size(), 68);
                 keys->lineEdit()->insert(u"Vojvodina"_s);
                 EXPECT_EQ(keys->text(), loaded);
                 auto* city = editor.findChild<HistoryCombo*>(u"TE_City"_s);
                 city->lineEdit()->insert(QString(40, u'c')); // as pasting does
                 EXPECT_EQ(city->text().size(), 32);
                 editor.findChild<QWidget*>(u"TE_CatCode"_s)->setFocus();
             },
         .keys = "ABCDE"},
        {.look = [](QWidget& editor) { savePicture(editor, u"photo-tags-description"_s); }, .click = "Save"}};
    run(act_Tag_Editor);
    EXPECT_EQ(tags(u"a.jpg"_s, u"$Category|"_s + rest), u"ABC|"_s + before);
    EXPECT_EQ(window().options().Tag_Editor_ADV_TabIndex, 1);
}

TEST_F(Tags, TheEditorOpensWithTheTagsOfTheFileAndShowsThemInThePanelToo)
{
    window().options().Tag_Editor_ADV_TabIndex = 1;
    select({u"a.jpg"_s});
    enter(u"TE_Title"_s, u"not saved"_s);
    const auto* inPanel = window().findChild<HistoryCombo*>(u"TE_Title"_s);
    WindowSteps steps{{.window = "Tag Editor",
                       .look =
                           [&](QWidget& editor) {
                               auto* title = editor.findChild<HistoryCombo*>(u"TE_Title"_s);
                               EXPECT_EQ(title->text() + inPanel->text(), u"FirstFirst"_s);
                               title->setText(u"Old harbour"_s);
                           },
                       .click = "Save"}};
    run(act_Tag_Editor);
    EXPECT_EQ(tags(u"a.jpg"_s, u"$ObjectName"_s) + inPanel->text(), u"Old harbourOld harbour"_s);
}

TEST_F(Tags, TheEditorWritesWhatIsTickedNowAndNothingOfAnUnreadableFile)
{
    window().options().Tag_Editor_ADV_TabIndex = 2;
    run(act_edit_Select_All);
    {
        WindowSteps steps{{.window = "Tag Editor", .look = [](QWidget& editor) { tick(editor, u"TE_City"_s); }},
                          {.picture = "photo-tags-origin", .keys = "Nis{Enter}"}};
        run(act_Tag_Editor);
    }
    EXPECT_EQ(tags(u"b.jpg"_s, u"$ObjectName|$City"_s), u"Second|Nis"_s);
    {
        const auto isNotTicked = [](QWidget& editor) {
            EXPECT_FALSE(editor.findChild<QWidget*>(u"TE_City"_s)->isEnabled());
            EXPECT_TRUE(qobject_cast<QCheckBox*>(editor.focusWidget())) << "the first of the page";
        };
        WindowSteps steps{{.window = "Tag Editor", .look = isNotTicked, .keys = "{Esc}"}};
        run(act_Tag_Editor);
    }

    photos.write(u"broken.jpg"_s, "no photo");
    run(act_file_refresh);
    select({u"broken.jpg"_s});
    WindowSteps steps{{.window = "Tag Editor", .click = "Save"}, {.window = "Tag Editor", .keys = "{Esc}"}};
    run(act_Tag_Editor);
}

TEST_F(Tags, TheEditorStoresATypedDateAsItIsOrRefusesIt)
{
    const QLocale before;
    QLocale::setDefault(QLocale::German);
    const auto restore = qScopeGuard([&] { QLocale::setDefault(before); });
    window().options().Tag_Editor_ADV_TabIndex = 2;
    select({u"b.jpg"_s});
    const auto goTo = [](const char* field) {
        return [field](QWidget& editor) { editor.findChild<QWidget*>(field)->setFocus(); };
    };
    boxes.expect(u"There is no such date."_s);
    boxes.expect(u"Invalid Time Format"_s);
    {
        WindowSteps steps{{.window = "Tag Editor", .look = goTo("TE_Date"), .keys = "31.2.2027{Enter}"},
                          {.keys = "{Ctrl+A}29.02.2028"},
                          {.look = goTo("TE_Time"), .keys = "25:05:09{Enter}"},
                          {.keys = "{Ctrl+A}15:05:09{Enter}"}};
        run(act_Tag_Editor);
    }
    EXPECT_EQ(tags(u"b.jpg"_s, u"$DateCreated $TimeCreated"_s).left(19), u"2028:02:29 15:05:09"_s);
    EXPECT_EQ(window().status().text(1), u"2028.02.29 [15:05:09]"_s);

    WindowSteps steps{{.window = "Tag Editor", .look = goTo("TE_Time"), .keys = "{Backspace}8{Enter}"}};
    run(act_Tag_Editor);
    EXPECT_EQ(window().status().text(1), u"2028.02.29 [15:05:08]"_s);
}

TEST(TagTexts, DatesAndTimesAreReadByTheirPlaces)
{
    EXPECT_EQ(Form_Get_date(u"2012/02/29"_s), QDate(2012, 2, 29));
    for (const QString& text : {u"2012.1.07"_s, u"2012.04.31"_s, u"0000.01.01"_s, u"2012.+1.07"_s, QString()})
        EXPECT_FALSE(Form_Get_date(text).isValid()) << qPrintable(text);
    for (const QString& text : {u"08.30.00"_s, u"08:30"_s, u"8:30"_s})
        EXPECT_EQ(Form_Get_Time(text), QTime(8, 30)) << qPrintable(text);
    for (const QString& text : {u"24:00:00"_s, u"8:3"_s, u"0830"_s, QString()})
        EXPECT_FALSE(Form_Get_Time(text).isValid()) << qPrintable(text);
}

} // namespace
} // namespace galvina
