#include "libs/solvarlogo/logos.h"

#include "platform/text/literals.h"
#include "testing/picture.h"
#include "testing/program_folder.h"

#include <QDir>
#include <QFile>
#include <QLabel>

#include <gtest/gtest.h>

using namespace solvarlogo;

class Logo : public testing::Test {
protected:
    Logo()
    {
        QDir().mkpath(program);
        useProgramFolder(program);
    }
    ~Logo() override { qunsetenv("VODEVAD_FOLDER"); }

    Logos fetch()
    {
        return SOLVARLOGO([this](const QString& text, const QString& title) { shown += title + '|' + text; });
    }

    TemporaryFolder folder;
    const QString program = folder / u"Ćirin program 1"_s;
    QString shown;
};

TEST_F(Logo, MissingLibraryIsReportedAndLeavesNullPictures)
{
    const QString expected = u"SOLVARLOGO|Nema fajla:\r"_s + program + u"\\SOLVARLOGO.DLL"_s;
    const Logos missing = fetch();
    EXPECT_EQ(shown, expected);
    EXPECT_TRUE(missing.GLAVNI1024.isNull() && missing.GLAVNI800.isNull() && missing.GLAVNINULL.isNull());

    shown.clear();
    folder.write(u"Ćirin program 1/SOLVARLOGO.so"_s, "no library");
    EXPECT_TRUE(fetch().GLAVNI800.isNull());
    EXPECT_EQ(shown, expected);
}

TEST_F(Logo, PicturesComeFromTheProgramFolder)
{
    const QString library = QString::fromUtf8(LIBRARY_FILE);
    ASSERT_TRUE(QFile::copy(library, program + '/' + QFileInfo(library).fileName()));
    const Logos logos = fetch();
    EXPECT_EQ(shown, QString());
    EXPECT_EQ(logos.GLAVNI1024.size(), QSize(311, 60));
    EXPECT_EQ(logos.GLAVNI800.size(), QSize(681, 483));
    EXPECT_EQ(logos.GLAVNINULL.size(), QSize(116, 48));
    for (const auto& [picture, name] : {std::pair(logos.GLAVNI1024, "logo-banner"),
                                        {logos.GLAVNI800, "logo-title"},
                                        {logos.GLAVNINULL, "logo-plain"}}) {
        QLabel label;
        label.setPixmap(picture.pixmap());
        label.resize(picture.size());
        savePicture(label, QString::fromLatin1(name));
    }
}
