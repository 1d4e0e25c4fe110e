/*
 * Builds the requests that a rule describes, for a search and for a title's page, and applies its
 * selectors to the answers. Both readers work from the outside in: one selector finds the
 * containers, others look inside them, and what lacks a name or an address is dropped. They log
 * how much was found and kept, which shows the writer of a rule which selector is off.
 */
#include "app/sources/plugins/rule_pages.h"

#include "platform/html/html_page.h"
#include "platform/http/browser_name.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QRegularExpression>

namespace {

/// No list is longer. A page may want it otherwise.
constexpr size_t mostEntries = 5000;

HttpHeaders headersOf(const RulePlugin& rule, const QString& referer) {
    return {{"referer", referer},
            {"User-Agent", rule.userAgent.isEmpty() ? QString(browserUserAgent) : rule.userAgent}};
}

FormFields fieldsOf(const QString& query) {
    // Plus signs become spaces before the percent codes are decoded, so an encoded plus survives:
    // "a+b%2Bc" gives "a b+c".
    const auto plain = [](QString text) {
        return QUrl::fromPercentEncoding(text.replace(u'+', u' ').toUtf8());
    };
    FormFields fields;
    // Split first and decoded afterwards, so an encoded "&" stays inside its value:
    // "q=a%26b&page=1" gives q as "a&b" and page as "1". Only the first "=" divides, so "a=b=c"
    // gives a as "b=c".
    for (const QString& field : query.split(u'&', Qt::SkipEmptyParts))
        fields.emplace_back(plain(field.section(u'=', 0, 0)), plain(field.section(u'=', 1)));
    return fields;
}

std::vector<HtmlNode> elementsOf(const HtmlPage& page, const QString& selector) {
    std::vector<HtmlNode> nodes = page.select(selector);
    // Whoever writes a rule looks here for what is wrong with it.
    logLine(isXPathSelector(selector) ? QStringLiteral("【DEBUG】使用XPath选择器: ") + selector
                                      : QStringLiteral("【DEBUG】使用CSS选择器: ") + selector);
    // An XPath can also select texts or attributes, which have no elements inside to search. They
    // go before the cut, so the limit counts elements.
    std::erase_if(nodes, [](const HtmlNode& node) { return !node.isElement(); });
    if (nodes.size() > mostEntries)
        nodes.erase(nodes.begin() + mostEntries, nodes.end());
    return nodes;
}

PluginSearchItem readItem(const RulePlugin& rule, const HtmlNode& item) {
    const std::vector<HtmlNode> names = item.select(rule.searchName);
    const std::vector<HtmlNode> links = item.select(rule.searchResult);
    // An empty item tells readSearchPage() to skip this one.
    if (names.empty() || links.empty())
        return {};
    return {names.front().text().trimmed(), links.front().attribute("href")};
}

EpisodeLine readLine(const RulePlugin& rule, const HtmlNode& container) {
    // With Unicode properties "\s" also covers blanks such as the wide ideographic space, which
    // are common in Chinese pages.
    static const QRegularExpression blanks(QStringLiteral("\\s+"),
                                           QRegularExpression::UseUnicodePropertiesOption);
    EpisodeLine line;
    for (const HtmlNode& episode : container.select(rule.chapterResult)) {
        const QString url = episode.attribute("href");
        const QString name = episode.text().remove(blanks);
        // Both lists grow together or not at all: the name at one index belongs to the address at
        // the same index.
        if (url.isEmpty() || name.isEmpty() || size_t(line.episodeUrls.size()) == mostEntries)
            continue;
        line.episodeUrls << url;
        line.episodeNames << name;
    }
    return line;
}

} // namespace

HttpRequest searchRequest(const RulePlugin& rule, const QString& keyword) {
    QString address = rule.searchURL;
    // Encoded before it goes in, so that "&" or "#" in a keyword cannot split the query or end it.
    address.replace(QLatin1String("@keyword"), queryComponent(keyword));
    if (rule.usePost) {
        // The query of the search address becomes the form: "/find?q=@keyword&page=1" is posted to
        // "/find" with the fields q and page. The fragment is cut off first, or it would end up in
        // the last field.
        const QString page = address.section(u'#', 0, 0);
        return {.method = "POST",
                .url = page.section(u'?', 0, 0),
                .headers = headersOf(rule, rule.searchURL),
                .body = fieldsOf(page.section(u'?', 1))};
    }
    HttpHeaders headers = headersOf(rule, rule.baseURL + '/');
    headers.set("Accept", "application/json, text/html, */*");
    headers.set("Accept-Language", "zh-CN,zh;q=0.9,en;q=0.8");
    return {.url = address, .headers = headers};
}

HttpRequest titleRequest(const RulePlugin& rule, const QString& address) {
    QString whole = rule.addressOf(address);
    // For a site on https, a plain link is raised to https as well. Position 4 is right behind
    // "http", so the "s" lands before the colon.
    if (rule.baseURL.startsWith(QLatin1String("https://")) && whole.startsWith(QLatin1String("http://")))
        whole.insert(4, u's');
    return {.url = whole, .headers = headersOf(rule, rule.baseURL + '/')};
}

PluginSearchResult readSearchPage(const RulePlugin& rule, const QString& html) {
    PluginSearchResult result{rule.name, {}};
    const HtmlPage page(html);
    const std::vector<HtmlNode> items = elementsOf(page, rule.searchList);
    logLine(QStringLiteral("【DEBUG】找到搜索项数量: %1").arg(items.size()));
    for (const HtmlNode& node : items)
        if (PluginSearchItem item = readItem(rule, node); !item.name.isEmpty() && !item.url.isEmpty())
            result.items.push_back(std::move(item));
    if (result.items.size() < items.size())
        logLine(QStringLiteral("【警告】跳过空的名称或URL: %1").arg(items.size() - result.items.size()));
    logLine(QStringLiteral("【DEBUG】最终获取到 %1 个有效搜索结果").arg(result.items.size()));
    return result;
}

std::vector<EpisodeLine> readTitlePage(const RulePlugin& rule, const QString& html) {
    std::vector<EpisodeLine> lines;
    const HtmlPage page(html);
    const std::vector<HtmlNode> containers = elementsOf(page, rule.chapterRoads);
    logLine(QStringLiteral("【DEBUG】找到分集路径列表数量: %1").arg(containers.size()));
    for (const HtmlNode& container : containers) {
        EpisodeLine line = readLine(rule, container);
        if (line.episodeUrls.isEmpty())
            continue;
        // Numbered by the lists kept so far: if the second of three has no episodes, the third is
        // called 2.
        line.name = QStringLiteral("播放列表%1").arg(lines.size() + 1);
        lines.push_back(std::move(line));
    }
    logLine(QStringLiteral("【DEBUG】最终获取到 %1 个播放列表").arg(lines.size()));
    return lines;
}
