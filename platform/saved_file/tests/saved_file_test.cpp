/*
 * Checks on real folders which files keepNewestFiles leaves and how saveFile words a failure.
 */
#include "platform/saved_file/saved_file.h"

#include "platform/async/failure.h"

#include <QDateTime>
#include <QDir>
#include <QTemporaryDir>
#include <gtest/gtest.h>

TEST(SavedFile, AFolderKeepsItsNewestFiles) {
    const QTemporaryDir folder;
    for (int age = 0; age < 5; ++age) {
        const QString path = folder.filePath(QString::number(age));
        saveFile(path, QByteArray(100, 'x'));
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::ReadWrite));
        // The times run against the order of writing: 0 is the newest although it was written
        // first, so only the modification time can give the expected result.
        file.setFileTime(QDateTime::currentDateTime().addDays(-age), QFile::FileModificationTime);
    }
    keepNewestFiles(folder.path(), 350);
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList({"0", "1", "2"}));
}

TEST(SavedFile, AFailureIsToldInWordsForThePerson) {
    if (!QDir("/sys").exists())
        GTEST_SKIP();
    try {
        // Nobody may make files there, whoever it is.
        saveFile("/sys/kivora", "x");
        FAIL();
    } catch (const Failure& failure) {
        // All three texts of storageProblem begin with these characters, so one of its known
        // errors was recognised.
        EXPECT_TRUE(failure.message().startsWith("存储")) << failure.message().toStdString();
    }
}
