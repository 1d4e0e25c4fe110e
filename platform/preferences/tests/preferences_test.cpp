/*
 * Runs Preferences against real files in a temporary folder and compares what it hands out with
 * what lies on disk. A block around an instance stands for one run of the program: its destructor
 * writes what is pending, and the next instance loads the file. Trouble is brought about by
 * overwriting the file, limiting the size of files or putting a folder in its place.
 */
#include "platform/preferences/preferences.h"
#include "platform/saved_file/saved_file.h"
#include "tests/support/wait_for.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <gtest/gtest.h>

#include <csignal>
#include <sys/resource.h>

namespace {

struct PreferencesTest : testing::Test {
    QTemporaryDir folder;
    // Built from folder, which therefore has to be declared first. The profile folder does not
    // exist yet, so Preferences has to make it.
    QString file = folder.filePath("profile/preferences.json");

    QByteArray onDisk() const {
        QFile stored(file);
        return stored.open(QIODevice::ReadOnly) ? stored.readAll() : QByteArray();
    }
    /// As on a full disk, each file takes only so many bytes from now on.
    static void limitFiles(rlim_t bytes) {
        // Going over the limit raises SIGXFSZ, which would end the process; with the signal
        // ignored, the write fails with an error instead.
        std::signal(SIGXFSZ, SIG_IGN);
        // Only the soft limit goes down, so that the same test can raise it again.
        const rlimit limit{bytes, RLIM_INFINITY};
        ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &limit), 0);
    }
    void damage(const QByteArray& text) const {
        QFile stored(file);
        ASSERT_TRUE(stored.open(QIODevice::WriteOnly));
        stored.write(text);
    }
};

} // namespace

TEST_F(PreferencesTest, KeepsTypedValuesAcrossRuns) {
    {
        Preferences preferences(file);
        preferences.set("volume", 2);
        preferences.set("rate", 2.0);
        preferences.set("name", QString("小雨\n\"引号\""));
        preferences.set("on", true);
        preferences.set("emby_cache_b", QString("b"));
        preferences.set("emby_cache_a", QString("a"));
        waitFor(preferences.saved());
        EXPECT_TRUE(onDisk().contains("小雨")) << "on disk while the program runs";
        // Nothing waits for this one, so only the destructor is sure to write it.
        preferences.set("last", Json{"x", "y"});
    }
    Preferences preferences(file);
    EXPECT_EQ(preferences.integer("volume"), 2);
    EXPECT_EQ(preferences.integer("rate"), std::nullopt);
    EXPECT_EQ(preferences.number("rate"), 2.0);
    EXPECT_EQ(preferences.text("name"), "小雨\n\"引号\"");
    EXPECT_EQ(preferences.boolean("on"), true);
    EXPECT_EQ(preferences.texts("last"), (QStringList{"x", "y"})) << "written as the program ended";
    EXPECT_EQ(preferences.keys("emby_cache_"), (QStringList{"emby_cache_a", "emby_cache_b"}));
}

TEST_F(PreferencesTest, SavesWhatCanBeReadOfADamagedFile) {
    {
        Preferences preferences(file);
        preferences.set("a", 1);
        preferences.set("b", QString("kept"));
        preferences.set("refresh_token", QString("hush"));
        preferences.setRecord("accounts", Json{{"password", "hush"}, {"name", "li"}});
        preferences.set("c", 3);
    }
    QByteArray text = onDisk();
    // The line of c no longer parses, which rejects the file as a whole and leaves the recovery
    // line by line.
    damage(text.replace("\"c\": 3", "\"c"));
    // With the new copy there are three, and the one of 2024 has to go.
    for (const char* year : {"2024", "2025"})
        QFile::copy(file, file + ".damaged-" + year + "0101-200000");
    Preferences preferences(file);
    EXPECT_EQ(preferences.integer("a"), 1);
    EXPECT_EQ(preferences.text("b"), "kept");
    EXPECT_FALSE(preferences.contains("c"));
    EXPECT_EQ(preferences.text("refresh_token"), "hush");
    const QFileInfoList aside = QDir(folder.filePath("profile")).entryInfoList({"*.damaged-*"});
    ASSERT_EQ(aside.size(), 2) << "the newest two";
    file = aside[1].filePath();
    EXPECT_TRUE(onDisk().contains("kept") && onDisk().contains("li"));
    EXPECT_FALSE(onDisk().contains("hush")) << onDisk().toStdString();
}

TEST_F(PreferencesTest, SetsADamagedRecordAside) {
    Preferences preferences(file);
    preferences.setRecord("home_settings", Json{{"showRoom", true}});
    EXPECT_EQ((*preferences.record("home_settings"))["showRoom"], true);
    preferences.set("home_settings", QString("{\"showRoom\": tr"));
    EXPECT_FALSE(preferences.record("home_settings"));
    preferences.setRecord("home_settings", Json::object());
    EXPECT_EQ(preferences.text("damaged:home_settings"), "{\"showRoom\": tr");
}

TEST_F(PreferencesTest, KeepsLongRecordsAndWhatIsLeftOfADamagedOne) {
    // Each of the 9000 quotes takes two bytes in the record's text and four in the file, about
    // 36000 in all and far beyond the 4096 from which valuesOf can skip parsing.
    const Json record{{"text", std::string(9000, '"') + "\n\\ 小雨"}, {"last", 1}};
    {
        Preferences preferences(file);
        // The quote, colon and space within this key keep it off the quick way for long texts;
        // favorites takes it.
        preferences.setRecord("a \": key", record);
        preferences.setRecord("favorites", record);
        preferences.set("z", 1);
    }
    {
        Preferences preferences(file);
        EXPECT_EQ(preferences.record("a \": key"), record);
        EXPECT_EQ(preferences.record("favorites"), record);
        EXPECT_EQ(preferences.integer("z"), 1);
    }
    QByteArray text = onDisk();
    // The six bytes are the word and the escaped quote after it, so the stored text stays whole
    // while the record within it no longer parses.
    damage(text.replace(text.lastIndexOf("last"), 6, "last,,"));
    Preferences preferences(file);
    EXPECT_FALSE(preferences.record("favorites"));
    EXPECT_TRUE(preferences.text("damaged:favorites")->contains("小雨"));
    EXPECT_EQ(preferences.record("a \": key"), record);
}

TEST_F(PreferencesTest, KeepsTheOldFileOnAFullDiskAndTriesAgain) {
    Preferences preferences(file);
    preferences.set("token", QString("precious"));
    waitFor(preferences.saved());
    const QByteArray before = onDisk();

    limitFiles(5);
    preferences.set("theme", QString("dark"));
    EXPECT_THROW(waitFor(preferences.saved()), Failure);
    EXPECT_EQ(onDisk(), before);
    limitFiles(RLIM_INFINITY);
    EXPECT_TRUE(waitUntil([&] { return onDisk().contains("dark"); })) << "without another change";
    // The file can show the new text before the failure is cleared; saved() waits for the running
    // write and must not throw.
    waitFor(preferences.saved());
}

TEST_F(PreferencesTest, WaitsForAFileThatCannotBeReadAndNeverReplacesIt) {
    // To whoever opens it, a folder is such a file, also for root.
    ASSERT_TRUE(QDir().mkpath(file + "/precious"));
    const QString readable = folder.filePath("readable");
    saveFile(readable, "{\"volume\": 2}");
    {
        // The constructor blocks this thread while it tries for about a second, so the file has to
        // turn up from another one, well within that time.
        const Task<> freed = inBackground([this, readable] {
            QThread::msleep(300);
            // In one moment, or there would be none for a while.
            QDir().rename(file, file + "-away");
            QFile::rename(readable, file);
        });
        Preferences preferences(file);
        EXPECT_EQ(preferences.integer("volume"), 2);
        waitFor(freed);
    }
    QFile::remove(file);
    // Now the folder stays: loading gives up, and the first write has to rename it aside before it
    // saves.
    ASSERT_TRUE(QDir().mkpath(file + "/precious"));
    Preferences preferences(file);
    preferences.set("theme", QString("dark"));
    waitFor(preferences.saved());
    EXPECT_TRUE(onDisk().contains("dark"));
    const QStringList aside = QDir(folder.filePath("profile")).entryList({"*.damaged-*"});
    ASSERT_EQ(aside.size(), 1);
    EXPECT_TRUE(QFile::exists(folder.filePath("profile/" + aside[0] + "/precious")));
}
