/*
 * Searches the site by keyword and turns its answer into results that a view can show. search()
 * gets a signing key from the parser, signs the query with it and the current time, sends it, and
 * hands each hit of the answer to searchResultOf(). That function reads video hits and series hits
 * by different field names, and the small helpers before it clean titles, addresses and links.
 * Failures are thrown as texts for the person.
 */
#include "app/sources/bilibili/bilibili_search.h"

#include "app/sources/bilibili/bilibili_hosts.h"
#include "app/sources/bilibili/bilibili_links.h"
#include "app/sources/bilibili/wbi_signing.h"
#include "platform/text/url_text.h"

#include <QRegularExpression>

namespace {

// Tags go first and "&amp;" is decoded last, so that an escaped entity is decoded just once:
// "&amp;quot;" ends as "&quot;" and not as a quotation mark.
QString plain(QString text) {
    static const QRegularExpression tag("<[^>]+>");
    return text.remove(tag).replace("&quot;", "\"").replace("&amp;", "&").trimmed();
}

/// The site writes some addresses without their scheme.
QString secure(const QString& address) {
    if (address.startsWith(QLatin1String("//")))
        return "https:" + address;
    return address.startsWith(QLatin1String("http://")) ? "https://" + address.mid(7) : address;
}

// A path with one leading slash gets the web origin in front; two slashes mean an address without
// a scheme and are left to secure().
QString pageLink(const QString& address) {
    const bool isPath = address.startsWith('/') && !address.startsWith(QLatin1String("//"));
    return isPath ? BilibiliHosts::webOrigin + address : secure(address);
}

// Takes the first source that gives a link: an address with "/bangumi/play/", then the season,
// then the first episode of a comma-separated list, so "12,15" becomes ep12. With none of them the
// link stays empty.
QString seriesLink(const Json& hit) {
    for (const char* key : {"url", "goto_url"})
        if (const QString link = pageLink(textAt(hit, key)); link.contains(QLatin1String("/bangumi/play/")))
            return link;
    if (const qint64 season = intAt(hit, "season_id"); season > 0)
        return bangumiLink(QStringLiteral("ss%1").arg(season));
    const QString episode = textAt(hit, "hit_epids").section(',', 0, 0).trimmed();
    return episode.isEmpty() ? QString() : bangumiLink("ep" + episode);
}

} // namespace

const std::vector<BilibiliSearchType>& bilibiliSearchTypes() {
    static const std::vector<BilibiliSearchType> types{{"video", QStringLiteral("视频"), "smart_display"},
                                                       {"media_bangumi", QStringLiteral("番剧"), "live_tv"},
                                                       {"media_ft", QStringLiteral("影视"), "movie"}};
    return types;
}

BilibiliSearchResult searchResultOf(const Json& hit, const BilibiliSearchType& type) {
    BilibiliSearchResult result;
    if (type.isVideo()) {
        QStringList facts{textAt(hit, "author"), textAt(hit, "duration")};
        // Drops empty facts so that a missing author or duration leaves no stray dot in the
        // subtitle.
        facts.removeAll({});
        const QString bvid = textAt(hit, "bvid");
        result.title = plain(textAt(hit, "title", QStringLiteral("未知视频")));
        result.subtitle = facts.join(QStringLiteral(" · "));
        result.description = plain(textAt(hit, "description"));
        result.coverUrl = secure(textAt(hit, "pic"));
        result.link = bvid.isEmpty() ? pageLink(textAt(hit, "arcurl")) : bilibiliVideoLink(bvid);
        result.typeLabel =
            textAt(hit, "type") == QLatin1String("ketang") ? QStringLiteral("课程") : type.label;
        return result;
    }
    const QString progress = textAt(hit, "index_show");
    result.title = plain(textAt(hit, "title", QStringLiteral("未知资源")));
    result.subtitle = progress.isEmpty() ? textAt(hit, "staff") : progress;
    result.description = plain(textAt(hit, "desc"));
    result.coverUrl = secure(textAt(hit, "cover"));
    result.link = seriesLink(hit);
    result.typeLabel = textAt(hit, "season_type_name", type.label);
    return result;
}

Task<std::vector<BilibiliSearchResult>> BilibiliSearchService::search(QString keyword,
                                                                      BilibiliSearchType type) {
    std::vector<BilibiliSearchResult> results;
    keyword = keyword.trimmed();
    // A blank keyword gives no results and asks nothing of the site.
    if (keyword.isEmpty())
        co_return results;
    const QString key = co_await parser_.fetchWbiMixinKey();
    const FormFields wanted{{"search_type", type.id}, {"keyword", keyword}, {"page", "1"},
                            {"page_size", "20"},      {"platform", "pc"},   {"web_location", "1430654"}};
    QStringList query;
    for (const auto& [name, value] : wbiSign(wanted, key, clock_.now().toSecsSinceEpoch()))
        query.append(formValue(name) + '=' + formValue(value));
    HttpHeaders headers = bilibiliDefaultHeaders();
    headers.remove("Accept-Language");
    headers.set("Origin", BilibiliHosts::searchOrigin);
    headers.set("Referer",
                BilibiliHosts::searchOrigin + '/' + type.id + "?keyword=" + queryComponent(keyword));
    HttpRequest request{.url = addressOf(context_, BilibiliHosts::api) + "/x/web-interface/wbi/search/type?" +
                               query.join('&'),
                        .headers = headers,
                        .timeout = 12s};
    const HttpReply reply = co_await http_.send(std::move(request));
    if (reply.status != 200)
        throw Failure(QStringLiteral("HTTP %1").arg(reply.status));
    const Json answer = reply.json().value_or(Json());
    // An answer without a code counts as -1, so a body that is no JSON fails here too.
    if (intAt(answer, "code", -1) != 0)
        throw Failure(textAt(answer, "message", QStringLiteral("搜索失败")));
    const Json& data = valueAt(answer, "data");
    // Code 0 alone does not prove that there are hits: with a voucher in the data the search fails
    // here instead of looking like one that found nothing.
    if (!valueAt(data, "v_voucher").is_null())
        throw Failure(QStringLiteral("B站搜索触发安全验证，请稍后重试"));
    for (const Json& hit : listAt(data, "result"))
        results.push_back(searchResultOf(hit, type));
    co_return results;
}
