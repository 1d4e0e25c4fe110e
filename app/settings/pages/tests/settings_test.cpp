/*
 * Runs the settings' pages against a test client: tabs, debug code, theme, log and the rows that
 * show the log. Most tests follow one pattern: call a page's method, close the dialog it opened
 * through answer(), then read the outcome with told(). Since told() also dismisses the message,
 * the order of these calls matters.
 */
#include "app/account/account.h"
#include "app/core/crash_log_service.h"
#include "app/settings/home_appearance.h"
#include "app/settings/home_settings_provider.h"
#include "app/settings/pages/crash_log_page.h"
#include "app/settings/pages/settings_page.h"
#include "app/settings/pages/settings_pages.h"
#include "app/settings/pages/theme_settings_page.h"
#include "app/settings/player_settings_provider.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QClipboard>
#include <QDir>
#include <QFile>
#include <QFontMetricsF>
#include <QGuiApplication>
#include <gtest/gtest.h>

namespace {

/// A client with all that the settings show, without a service to reach.
struct SettingsTest : testing::Test {
    // Has to stay the first member: the references below are taken from its context, and members
    // are initialised in the order of their declaration.
    TestClient client{addAccount, addSettingsPages};
    AppConfigProvider& config = client.context.get<AppConfigProvider>();
    HomeSettingsProvider& tabs = client.context.get<HomeSettingsProvider>();
    CrashLogService& log = client.context.get<CrashLogService>();

    SettingsTest() {
        // A tab is on offer when the navigator knows its page. The room's page is left out on
        // purpose, which TheLastTabStays relies on.
        for (const char* page : {"CmsSourcePage", "EmbyHomePage", "AnimeTabPage"})
            client.navigator.add(page, QUrl("qrc:/page"));
    }
    template <class Page> std::unique_ptr<Page> create() {
        return client.create<Page>("Kivora.SettingsPages");
    }
    /// What the person is told next.
    QString told() {
        // Waits for a message, then clears it, so that the next call cannot take the old one for a
        // new one.
        waitUntil([this] { return client.notices.isShown(); });
        const QString text = client.notices.text();
        client.notices.dismiss();
        return text;
    }
    void answer(const QVariant& value) {
        ASSERT_TRUE(client.navigator.top());
        client.navigator.top()->close(value);
    }
};

// Emby goes without a word because Anime is left. Anime is then refused and stays shown, until
// Emby is back and Anime may go.
TEST_F(SettingsTest, TheLastTabStays) {
    const auto page = create<SettingsPage>();
    EXPECT_FALSE(page->offersRoom()) << "nobody has made that page";
    page->setTabShown(SettingsPage::Emby, false);
    EXPECT_FALSE(client.notices.isShown());
    page->setTabShown(SettingsPage::Anime, false);
    EXPECT_EQ(told(), "至少需要保留一个页面");
    EXPECT_TRUE(tabs.showAnime());
    page->setTabShown(SettingsPage::Emby, true);
    page->setTabShown(SettingsPage::Anime, false);
    EXPECT_FALSE(tabs.showAnime());
}

TEST_F(SettingsTest, TheDebugCodeTurnsOnAllTabs) {
    const auto page = create<SettingsPage>();
    page->askForDebugCode();
    // Lacks the end of the code, so it must fail and leave the resource hall off the page.
    answer("青山绿水");
    EXPECT_EQ(told(), "调试代码无效");
    EXPECT_FALSE(page->offersResourceHall());

    page->askForDebugCode();
    // The space and the line break around the code are trimmed by the page.
    answer(" 青山绿水长流\n");
    EXPECT_EQ(told(), "调试模式已激活");
    EXPECT_TRUE(config.isDebugModeActive());
    EXPECT_TRUE(page->offersResourceHall());
    EXPECT_TRUE(tabs.showResourceHall());
    // Reads the file through a second Preferences, which shows that the flag was on disk by the
    // time of the toast and not just in memory.
    const Preferences stored(client.folder.filePath("preferences.json"));
    EXPECT_EQ(stored.boolean("debug_mode_active"), true);
}

TEST_F(SettingsTest, TheThemeHoldsWhatWasPicked) {
    const auto page = create<ThemeSettingsPage>();
    // Below, between and above the limits: 300 / 64 gives 4 and is raised to 5, 400 / 64 gives 6,
    // and 680 / 64 gives 10 and is cut to 8.
    const struct {
        double width;
        int columns;
    } widths[] = {{300, 5}, {400, 6}, {680, 8}};
    for (const auto& [width, columns] : widths)
        EXPECT_EQ(page->paletteColumns(width), columns) << width;

    page->askForDarkStart();
    answer("22:05");
    EXPECT_TRUE(waitUntil([&] { return page->darkStart() == "22:05"; }));
    page->askForDarkEnd();
    // Leaving the picker without a time keeps the end as it was.
    answer({});
    runFor(20);
    EXPECT_EQ(page->darkEnd(), "06:00");
    for (const QVariant& seed : page->palette()) {
        const auto colour = seed.value<PaletteColour>();
        // Checks both directions: a black mark on the yellow, and no black one on the other
        // colours.
        EXPECT_EQ(colour.checkColour() == QColor(Qt::black), colour.name == "阳光黄")
            << colour.name.toStdString();
    }
}

TEST_F(SettingsTest, TheLogIsReadCopiedAndCleared) {
    log.logInfo("标题", "一二三");
    const auto page = create<CrashLogPage>();
    EXPECT_TRUE(page->isLoading());
    waitFor(page->loadLog());
    page->copyLog();
    EXPECT_EQ(told(), "日志已复制到剪贴板");
    EXPECT_TRUE(QGuiApplication::clipboard()->text().contains("内容: 一二三"));

    page->askToClear();
    // The first question is declined and brings no message, so the next told() belongs to the
    // second.
    answer({});
    page->askToClear();
    answer(true);
    EXPECT_EQ(told(), "日志已清空");
    page->copyLog();
    const QString left = QGuiApplication::clipboard()->text();
    // A cleared log is not empty: it holds an entry about the clearing itself.
    EXPECT_TRUE(left.contains("标题: 日志清理") && !left.contains("一二三")) << left.toStdString();
    // Drops the message about copying, which would otherwise be read as the answer to the failed
    // clearing below.
    told();

    // A folder in the log's place cannot be emptied.
    QFile::remove(log.file());
    QDir().mkpath(log.file());
    page->askToClear();
    answer(true);
    EXPECT_TRUE(told().startsWith("清空失败: "));
}

TEST(LogRowsTest, CutTheTextToTheWidthAndSelectAcrossRows) {
    LogRows rows;
    rows.setWidth(1000);
    rows.setText("WWWWWWWWWW\n\n中文🎬x\n");
    // The line break at the end opens no fourth row, while the empty line in the middle counts as
    // one.
    ASSERT_EQ(rows.rowCount(), 3);
    const auto textOf = [&](int row) { return rows.data(rows.index(row), LogRows::TextRole).toString(); };
    EXPECT_EQ(textOf(0) + '|' + textOf(1) + '|' + textOf(2), "WWWWWWWWWW||中文🎬x");

    // A place far to the right is the end of its row, so the selection starts after the last W and
    // takes in both line breaks.
    rows.select(rows.placeAt(0, 1e6), rows.placeAt(2, 1e6));
    EXPECT_EQ(rows.selectedText(), "\n\n中文🎬x");
    const double letter = QFontMetricsF(rows.font()).horizontalAdvance('W');
    // Four letters fit now, so the ten become rows of 4, 4 and 2. The selection is kept as places
    // in the text and survives the new cut.
    rows.setWidth(4.5 * letter);
    EXPECT_EQ(textOf(0) + '|' + textOf(2), "WWWW|WW");
    EXPECT_EQ(rows.selectedText(), "\n\n中文🎬x");
    // Row 1 starts at place 4, and 1.4 letters further in counts as one letter: 4 + 1 = 5.
    EXPECT_EQ(rows.placeAt(1, 1.4 * letter), 5);
    EXPECT_EQ(rows.rowOf(5), 1);
    // Selects the whole line, not the row: place 7 lies in row 1, yet all ten letters are taken,
    // and row 2 shows its two as selected.
    rows.selectLineAt(7);
    EXPECT_EQ(rows.selectedText(), "WWWWWWWWWW");
    EXPECT_NEAR(rows.data(rows.index(2), LogRows::SelectionWidthRole).toDouble(), 2 * letter, 0.01);
}

} // namespace
