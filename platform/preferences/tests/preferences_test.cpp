#include "platform/preferences/preferences.h"
#include "tests/support/wait_for.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <gtest/gtest.h>

namespace {

struct PreferencesTest : testing::Test {
    QTemporaryDir folder;
    QString file = folder.filePath("profile/preferences.json");

    QByteArray onDisk() const
    {
        QFile stored(file);
        return stored.open(QIODevice::ReadOnly) ? stored.readAll() : QByteArray();
    }
    void damage(const QByteArray& text) const
    {
        QFile stored(file);
        ASSERT_TRUE(stored.open(QIODevice::WriteOnly));
        stored.write(text);
    }
};

} // namespace

TEST_F(PreferencesTest, KeepsTypedValuesAcrossRuns)
{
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

TEST_F(PreferencesTest, SavesWhatCanBeReadOfADamagedFile)
{
    {
        Preferences preferences(file);
        preferences.set("a", 1);
        preferences.set("b", QString("kept"));
        preferences.set("c", 3);
    }
    QByteArray text = onDisk();
    damage(text.left(text.indexOf("\"c\"") + 2));
    Preferences preferences(file);
    EXPECT_EQ(preferences.integer("a"), 1);
    EXPECT_EQ(preferences.text("b"), "kept");
    EXPECT_FALSE(preferences.contains("c"));
    EXPECT_EQ(QDir(folder.filePath("profile")).entryList({"*.damaged-*"}).size(), 1);
}

TEST_F(PreferencesTest, SetsADamagedRecordAside)
{
    Preferences preferences(file);
    preferences.setRecord("home_settings", Json{{"showRoom", true}});
    EXPECT_EQ((*preferences.record("home_settings"))["showRoom"], true);
    preferences.set("home_settings", QString("{\"showRoom\": tr"));
    EXPECT_FALSE(preferences.record("home_settings"));
    preferences.setRecord("home_settings", Json::object());
    EXPECT_EQ(preferences.text("damaged:home_settings"), "{\"showRoom\": tr");
}

TEST_F(PreferencesTest, SaysWhenItCannotWrite)
{
    Preferences(file).set("a", 0);
    Preferences preferences(file + "/below a file/preferences.json");
    preferences.set("a", 1);
    EXPECT_THROW(waitFor(preferences.saved()), Failure);
    EXPECT_EQ(preferences.integer("a"), 1);
}
