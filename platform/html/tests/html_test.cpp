#include "platform/async/failure.h"
#include "platform/html/html_page.h"
#include "platform/html/html_text.h"

#include <QElapsedTimer>
#include <QStringEncoder>

#include <gtest/gtest.h>

namespace {

QString textsOf(const std::vector<HtmlNode>& nodes) {
    QStringList texts;
    for (const HtmlNode& node : nodes)
        texts << node.text().simplified();
    return texts.join('|');
}

const QString films = QStringLiteral(R"(<!doctype html><html><body>
<ul id=films class="list wide">
  <li class="film new"><a href="/1" title="Lake & night">湖<b>上</b></a><i>1</i>
  <li class="film"><a href="/2?a=1&amp;b=2" lang=zh-CN>山</a><i>2</i>
  <li class="film-old"><p>没有</p>
</ul>
<div><a href="https://other.example/3">别处</a></div></body></html>)");

} // namespace

TEST(Html, FindsWhatASelectorSays) {
    const HtmlPage page(films);
    const struct {
        const char* selector;
        const char* found;
    } cases[] = {
        {"a", "湖上|山|别处"},
        {"ul.list.wide > li.film a", "湖上|山"},
        {"#films li:first-child > a, div > A", "湖上|别处"},
        {"li:nth-child(2) a", "山"},
        {"li:nth-child(2n+1) > *:not(i)", "湖上|没有"},
        {"li:last-of-type", "没有"},
        {"a + i", "1|2"},
        {"li ~ li i", "2"},
        {"a[href^='/'][title]", "湖上"},
        {"[title*=\"&\"]", "湖上"},
        {"a[href$=\"b=2\"]", "山"},
        {"[lang|=zh]", "山"},
        {"[class~=new] i", "1"},
        {"p.film", ""},
        {"//li[@class='film']/a", "山"},
        {"(//a)[last()]", "别处"},
        {"//li/a/text()", "湖|山"},
        {"//nothing", ""},
    };
    for (const auto& [selector, found] : cases)
        EXPECT_EQ(textsOf(page.select(selector)), found) << selector;
    for (const char* invalid :
         {"", "li >", "> li", "a[href", "a:hover", "a,,b", "li:nth-child(x)", "//a[", "(//a"})
        EXPECT_THROW(page.select(invalid), Failure) << invalid;
    EXPECT_EQ(page.select("a")[1].attribute("href"), "/2?a=1&b=2");
    EXPECT_EQ(page.select("a")[1].attribute("title"), "");
}

TEST(Html, AnItemsPathsBeginAtTheItem) {
    const HtmlPage page(films);
    const HtmlNode second = page.select("li")[1];
    EXPECT_EQ(textsOf(second.select("//a")), "山");
    EXPECT_EQ(textsOf(second.select("(//a)[1]")), "山");
    EXPECT_EQ(textsOf(second.select("a")), "山");
    EXPECT_EQ(textsOf(second.select("ul a")), "山");

    const struct {
        const char* whole;
        const char* inside;
    } cases[] = {
        {"//a", ".//a"},
        {"(//a)[1]/@href", "(.//a)[1]/@href"},
        {"//a | //b[ /c or //d='/e']", ".//a | .//b[ ./c or .//d='/e']"},
        {"//div/or/*/a[contains(., '//x')]", ".//div/or/*/a[contains(., '//x')]"},
    };
    for (const auto& [whole, inside] : cases)
        EXPECT_EQ(xpathInside(whole), inside);
}

TEST(Html, APageIsReadInItsOwnCharset) {
    const QString text = QStringLiteral("堃的故事");
    const QByteArray gbk = QStringEncoder("GB18030")(text);
    EXPECT_EQ(htmlText(gbk, "text/html; charset=gb2312"), text);
    EXPECT_TRUE(htmlText("<meta charset=\"gbk\">" + gbk, "text/html").endsWith(text));
    EXPECT_TRUE(
        htmlText("<meta http-equiv=Content-Type content='text/html; charset=gb2312'>" + gbk).endsWith(text));
    EXPECT_EQ(htmlText("\xFF " + text.toUtf8()), QChar(0xFFFD) + (u' ' + text));
}

TEST(Html, APageThatCostsTooMuchEndsSoon) {
    const QString open = QStringLiteral("<div>");
    EXPECT_EQ(HtmlPage(open.repeated(2000)).select("div").size(), 2000);

    QElapsedTimer time;
    time.start();
    EXPECT_THROW(HtmlPage{open.repeated(400'000)}, Failure);
    EXPECT_THROW(HtmlPage{QString(30'000'000, 'x')}, Failure);

    const HtmlPage page(QStringLiteral("<p>").repeated(20'000));
    EXPECT_THROW(page.select("//p[count(//p[count(//p) > 1]) > 1]"), Failure);
    EXPECT_THROW(page.select("div ~ p"), Failure);
    EXPECT_LT(time.elapsed(), 30'000);
}
