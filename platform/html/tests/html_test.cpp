/*
 * Checks the HTML code from outside: selectors on small pages, selection from a single item,
 * charsets, and the limits on costly pages. The selector tests run through tables of a selector
 * and the texts it should find, and through lists of selectors that must throw a Failure. The last
 * test measures elapsed time, with bounds well above the 3 s that a page is allowed.
 */
#include "platform/async/failure.h"
#include "platform/html/html_page.h"
#include "platform/html/html_text.h"

#include <QElapsedTimer>
#include <QStringEncoder>

#include <gtest/gtest.h>

namespace {

// One string comparison checks order and text at once. Finding nothing gives an empty string, but
// so does a single node without text.
QString textsOf(const std::vector<HtmlNode>& nodes) {
    QStringList texts;
    for (const HtmlNode& node : nodes)
        texts << node.text().simplified();
    return texts.join('|');
}

// The li elements are never closed and some attributes have no quotes, so the tests lean on the
// parser's repairs too. The third item has no link, and its class only begins like "film".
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
    // In "li:nth-child(2n+1) > *:not(i)" the items 1 and 3 count: the first gives its a but not
    // its i, the third its p, hence "湖上|没有".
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
    // The second link has no title, and a missing attribute reads as an empty text.
    EXPECT_EQ(page.select("a")[1].attribute("title"), "");
}

TEST(Html, AnItemsPathsBeginAtTheItem) {
    const HtmlPage page(films);
    const HtmlNode second = page.select("li")[1];
    EXPECT_EQ(textsOf(second.select("//a")), "山");
    // Asked of the whole page, this would be the first link, "湖上".
    EXPECT_EQ(textsOf(second.select("(//a)[1]")), "山");
    EXPECT_EQ(textsOf(second.select("a")), "山");
    // The ul lies outside the item: what is found must be inside, but its ancestors may be
    // anywhere in the page.
    EXPECT_EQ(textsOf(second.select("ul a")), "山");

    EXPECT_EQ(textsOf(second.select("//*[//i = 2]/@href")), "/2?a=1&b=2") << "a path in a condition, too";
}

TEST(Html, KnowsXPath) {
    const HtmlPage page(QStringLiteral(R"(<body><ul id=a><li>1<li>2<li>3 <b>x</b></ul><ul id=b><li>10</ul>
<p>第 1 集</p><p class="on last">第 2 集</p>)"));
    // "//li[2]" counts anew in each list, so only the first list has one, while "(//li)[2]" counts
    // through the page. In "//li[. >= 2.5 or . = '1']" the item "3 x" is no number and drops out,
    // which leaves 1 and 10. The sum in "//ul[sum(li[. < 3]) = 3]" is 1 + 2 for the first list and
    // 0 for the other.
    const struct {
        const char* path;
        const char* found;
    } cases[] = {
        {"//li[2]", "2"},
        {"(//li)[2] | //li[1]", "1|2|10"},
        {"//li[position() > 1 and not(last() = position())]", "2"},
        {"//ul[@id='b']/preceding::li[1]", "3 x"},
        {"//b/ancestor::*[1]/preceding-sibling::li", "1|2"},
        {"//li[. >= 2.5 or . = '1']", "1|10"},
        {"//li[number(.) mod 2 = 0][last()]", "2|10"},
        {"//li[count(*) = 1]/text()", "3"},
        {"//ul[li = 10]//following::p[contains(@class, 'on')]", "第 2 集"},
        {"//p[substring-before(substring-after(., ' '), ' ') - 1 = 0]", "第 1 集"},
        {"//p[starts-with(normalize-space(.), '第') and string-length(.) = 5][translate(., ' 第集', '') = "
         "'2']",
         "第 2 集"},
        {"//ul[sum(li[. < 3]) = 3]/@id", "a"},
        {"//p/self::node()[substring(., 3, 1) = -(-1)]/..//li[last()]", "3 x|10"},
        {"//li[ancestor::ul[@id = 'b']] [ true() ] ", "10"},
    };
    for (const auto& [path, found] : cases)
        EXPECT_EQ(textsOf(page.select(path)), found) << path;
    // "//li[1 | 2]" can be read and fails only when it is run on an li, since a union takes
    // nothing but nodes.
    for (const char* invalid : {"//", "//li[", "//li[]", "//li]", "//li[unknown()]", "//li[contains(.)]",
                                "//sideways::li", "//li['1]", "//li[1 | 2]", "//li and"})
        EXPECT_THROW(page.select(invalid), Failure) << invalid;
}

TEST(Html, APageIsReadInItsOwnCharset) {
    // The first letter is missing from GB2312 but not from GB18030, so taking the named charset at
    // its word would break it.
    const QString text = QStringLiteral("堃的故事");
    const QByteArray gbk = QStringEncoder("GB18030")(text);
    EXPECT_EQ(htmlText(gbk, "text/html; charset=gb2312"), text);
    EXPECT_TRUE(htmlText("<meta charset=\"gbk\">" + gbk, "text/html").endsWith(text));
    EXPECT_TRUE(
        htmlText("<meta http-equiv=Content-Type content='text/html; charset=gb2312'>" + gbk).endsWith(text));
    // The stray byte becomes one replacement character, and the text behind it stays whole.
    EXPECT_EQ(htmlText("\xFF " + text.toUtf8()), QChar(0xFFFD) + (u' ' + text));
}

TEST(Html, APageThatCostsTooMuchEndsSoon) {
    const QString open = QStringLiteral("<div>");
    // Deep but cheap: such nesting still has to be read in full.
    EXPECT_EQ(HtmlPage(open.repeated(2000)).select("div").size(), 2000);

    QElapsedTimer time;
    time.start();
    // The nesting here uses up the parser's allowance, while the text in the next check is over
    // the limit of 20,000,000 bytes and is refused before it is parsed.
    EXPECT_THROW(HtmlPage{open.repeated(400'000)}, Failure);
    EXPECT_THROW(HtmlPage{QString(30'000'000, 'x')}, Failure);

    EXPECT_LT(time.elapsed(), 20'000);

    // One list against another, texts that are all but equal, and texts within texts.
    const QString pages[] = {QStringLiteral("<p>").repeated(20'000),
                             (QStringLiteral("<p>") + QString(5000, 'x')).repeated(2000),
                             QStringLiteral("<div>").repeated(1000) + QString(5'000'000, 'x')};
    for (const QString& html : pages)
        for (const char* selector :
             {"//*[//* != //*/@id or //* = concat(//*, 'x')]", "//*[count(//*[. = //*]) > 1]",
              "//*[contains(., concat(substring(., 2), 'y'))]", "* ~ :not(p ~ * ~ p)"}) {
            time.restart();
            // Built outside the EXPECT_THROW, so the page itself has to get through the parser;
            // only asking it may fail. The endless loop below ends by that Failure alone.
            const HtmlPage page(html);
            EXPECT_THROW(
                {
                    // All that a page is asked costs together.
                    while (true)
                        for (const HtmlNode& node : page.select(selector))
                            node.text();
                },
                Failure);
            EXPECT_LT(time.elapsed(), 15'000) << selector;
        }
}
