#include "testing/temporary_folder.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QOperatingSystemVersion>

#include <gtest/gtest.h>

TemporaryFolder::TemporaryFolder()
{
    EXPECT_TRUE(folder_.isValid());
}

void TemporaryFolder::write(const QString& name, const QByteArray& content) const
{
    const QString file = *this / name;
    EXPECT_TRUE(QDir().mkpath(QFileInfo(file).path()));
    QFile out(file);
    EXPECT_TRUE(out.open(QIODevice::WriteOnly)) << qPrintable(file);
    EXPECT_EQ(out.write(content), content.size());
}

QByteArray TemporaryFolder::read(const QString& name) const
{
    QFile in(*this / name);
    return in.open(QIODevice::ReadOnly) ? in.readAll() : QByteArray();
}

bool TemporaryFolder::has(const QString& name) const
{
    return QFileInfo::exists(*this / name);
}

bool isSamePath(const QString& one, const QString& other)
{
    const bool tellsCase = QOperatingSystemVersion::currentType() != QOperatingSystemVersion::Windows;
    return QDir::fromNativeSeparators(one).compare(QDir::fromNativeSeparators(other),
                                                   tellsCase ? Qt::CaseSensitive : Qt::CaseInsensitive)
           == 0;
}
