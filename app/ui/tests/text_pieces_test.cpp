#include "app/ui/text/linkify.h"
#include "app/ui/text/markdown_layout.h"
#include "app/ui/text/markdown_writer.h"
#include "app/ui/text/query_markup.h"
#include "app/ui/text/time_labels.h"
#include "tests/support/test_client.h"
#include "tests/support/wait_for.h"

#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>
#include <QTextDocument>
#include <gtest/gtest.h>

TEST(Linkify, LinksBareAddressesAndLeavesTheRestAlone) {
    const std::pair<QString, QString> cases[] = {
        {"看 https://a.example/x，然后", "看 <https://a.example/x>，然后"},
        {"See https://a.example/x?q=1.", "See <https://a.example/x?q=1>."},
        {"房间 kivora://room/123456！", "房间 [kivora://room/123456](kivora://room/123456)！"},
        {"https://a.example　https://b.example", "<https://a.example>　<https://b.example>"},
        {"[官网](https://a.example)", "[官网](https://a.example)"},
        {"<https://a.example>", "<https://a.example>"},
        {"[https://a.example](https://a.example)", "[https://a.example](https://a.example)"},
        {"[kivora://room/1](kivora://room/1)", "[kivora://room/1](kivora://room/1)"},
        {"`curl https://a.example`", "`curl https://a.example`"},
        {"```\nhttps://a.example\n```\nhttps://b.example",
         "```\nhttps://a.example\n```\n<https://b.example>"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(linkifyText(text), expected) << text.toStdString();
}

TEST(TimeLabels, SayWhenInWords) {
    const QDateTime now(QDate(2026, 3, 1), QTime(0, 10));
    struct Case {
        QDateTime time;
        QString ago;
        QString relative;
    };
    const Case cases[] = {
        {now.addSecs(3600), "刚刚", "今天 01:10"},
        {now.addSecs(-59), "刚刚", "今天 00:09"},
        {now.addSecs(-61), "1分钟前", "今天 00:08"},
        {now.addSecs(-40 * 60), "40分钟前", "昨天 23:30"},
        {now.addSecs(-60 * 60), "1小时前", "昨天 23:10"},
        {now.addDays(-1).addSecs(60), "23小时前", "昨天 00:11"},
        {now.addDays(-2), "2天前", "周五 00:10"},
        {now.addDays(-7), "2/22", "2026-02-22"},
    };
    for (const auto& [time, ago, relative] : cases) {
        const QString text = time.toString(Qt::ISODate);
        EXPECT_EQ(formatTimeAgo(text, now), ago) << text.toStdString();
        EXPECT_EQ(formatRelativeTime(text, now), relative) << text.toStdString();
    }
    EXPECT_EQ(formatTimeAgo("not a date", now), "");
    EXPECT_EQ(formatRelativeTime("not a date", now), "not a date");
}

TEST(TimeLabels, PutDaysUnderHeadings) {
    const QDateTime now(QDate(2026, 3, 8), QTime(0, 10));
    const std::pair<const char*, const char*> cases[] = {
        {"2026-03-09T10:00:00", "今天"},
        {"2026-03-08", "今天"},
        {"2026-03-07T23:59:00", "昨天"},
        {"2026-03-06", "本周"},
        {"2026-03-02T00:00:00", "本周"},
        {"2026-03-01T23:59:00", "更早"},
        {"no date", "更早"},
    };
    for (const auto& [date, section] : cases)
        EXPECT_EQ(dateSection(date, now), QString(section)) << date;
}

TEST(QueryMarkup, MarksTheTermAndNothingElse) {
    const QColor red("#ff0000");
    const auto marked = [&](const QString& text, const QString& query) {
        return QueryMarkup::highlight(text, query, red)
            .replace("<font color=\"#ff0000\">", "{")
            .replace("</font>", "}");
    };
    EXPECT_EQ(marked("TV and tv", "tv"), "{TV} and {tv}");
    EXPECT_EQ(marked("aaaa", "aa"), "{aa}{aa}");
    EXPECT_EQ(marked("<b>x</b>", "B"), "&lt;{b}&gt;x&lt;/{b}&gt;");
    EXPECT_EQ(marked("x", ""), "x");
}

TEST(Markdown, BecomesTextWithoutPicturesOrMarkup) {
    TestClient client;
    QTextDocument document;
    const auto marks =
        writeMarkdown("# 更新\n\n1. 一\n2. 二\n\n> 引用\n\n![图](http://a.example/x.png) <img src=x>\n\n"
                      "| a | b |\n|---|---|\n| 1 | 2 |\n\n```\nint x;\ny\n```",
                      buildMarkdownStyleSheet(client.theme), document);
    const QString text = document.toPlainText();
    for (const char* part : {"更新\n", "一\n二\n", "引用\n", "图 <img src=x>", "int x;\ny"})
        EXPECT_TRUE(text.contains(part)) << part << "\n" << text.toStdString();
    EXPECT_FALSE(text.contains(QChar::ObjectReplacementCharacter));
    QStringList numbers;
    for (const MarkdownMark& mark : marks)
        if (mark.kind == MarkdownMark::Number)
            numbers << mark.text;
    EXPECT_EQ(numbers, QStringList({"1.", "2."}));
}

TEST(Markdown, IsNoBurdenForItsReader) {
    TestClient client;
    const QString table = "|a" + QString("|b").repeated(40) + "\n" + QString("|---").repeated(41) + "\n" +
                          QString("|\n").repeated(40);
    const struct {
        QString text;
        int most;
        int height;
    } cases[] = {{QString("- a\n").repeated(30'000), 300, 50'000}, {table, 0, 500}};
    for (const auto& [text, most, height] : cases) {
        const auto view = client.create("MarkdownTextView { width: 400 }");
        view->setProperty("text", text);
        EXPECT_TRUE(waitUntil([&] { return view->property("implicitHeight").toDouble() > height; }));
        EXPECT_LE(view->findChild<MarkdownLayout*>()->marks().size(), most);
        EXPECT_LE(view->findChild<MarkdownLayout*>()->plainText().size(), MarkdownLayout::mostCharacters);
    }
}

/// Stands in for the program that the system opens addresses with.
class Browser {
public:
    Browser() {
        QFile program(folder_.filePath("xdg-open"));
        EXPECT_TRUE(program.open(QIODevice::WriteOnly));
        program.write("#!/bin/sh\necho \"$1\" >>'" + folder_.filePath("opened").toUtf8() + "'\n");
        program.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
        qputenv("PATH", folder_.path().toUtf8() + ':' + path_);
    }
    ~Browser() { qputenv("PATH", path_); }

    QByteArray opened() const {
        QFile file(folder_.filePath("opened"));
        return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    }

private:
    QByteArray path_ = qgetenv("PATH");
    QTemporaryDir folder_;
};

TEST(Links, OpenOnlyWhatIsSafe) {
    TestClient client;
    Browser browser;
    const auto item = client.create("Item { function follow(link) { LinkActions.openLink(link) } }");
    const auto follow = [&](const QString& link) {
        QMetaObject::invokeMethod(item.get(), "follow", Q_ARG(QVariant, link));
    };
    follow("https://a.example/x");
    EXPECT_TRUE(waitUntil([&] { return browser.opened() == "https://a.example/x\n"; }));
    for (const char* link : {"file:///etc/passwd", "javascript:alert(1)", "smb://a/b", "https:", "x"}) {
        follow(link);
        EXPECT_TRUE(
            waitUntil([&] { return client.notices.text() == QStringLiteral("无法打开链接: ") + link; }));
        client.notices.dismiss();
    }
    EXPECT_EQ(browser.opened(), "https://a.example/x\n");
}

TEST(Links, ADoubleClickOpensOnePage) {
    TestClient client;
    Browser browser;
    const auto root = client.create("Window { width: 100; height: 50; visible: true; FilledButton {\n"
                                    "width: 100; height: 50; text: 'x'\n"
                                    "onClicked: LinkActions.openLink('https://a.example/x') } }");
    auto* window = qobject_cast<QQuickWindow*>(root.get());
    EXPECT_TRUE(QTest::qWaitForWindowExposed(window));
    QTest::mouseDClick(window, Qt::LeftButton, {}, {50, 25});
    EXPECT_TRUE(waitUntil([&] { return !browser.opened().isEmpty(); }));
    QTest::qWait(200);
    EXPECT_EQ(browser.opened(), "https://a.example/x\n");
}
