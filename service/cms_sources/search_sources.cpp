/*
 * Offers two of the sources of CmsSites, searches them by direct calls instead of requests over
 * the network, and answers the requests for hot searches and suggestions. The list of sources and
 * the search ask sessions_ for the user first; the other two handlers do not. Nothing is stored
 * here: words and endings are fixed, and they are chosen to fit the titles that CmsSites makes.
 */
#include "service/cms_sources/search_sources.h"

#include "service/cms_sources/cms_sites.h"

SearchSources::SearchSources(HttpServer& server, Sessions& sessions, Configuration& configuration)
    : sessions_(sessions) {
    configuration.addStandIn("hot_search", "/hot-search");
    configuration.addStandIn("search_suggestions", "/search-suggestions");
    server.route("GET", "/api/search_sources", this, &SearchSources::sources);
    server.route("GET", "/api/proxy_search", this, &SearchSources::search);
    server.route("GET", "/hot-search/x/api/hot_search", this, &SearchSources::hotSearches);
    // The rest of the path may be anything, as suggestions looks at the query alone.
    server.route("GET", "/search-suggestions/{...}", this, &SearchSources::suggestions);
}

Reply SearchSources::sources(Request request) {
    sessions_.user(request);
    const QString origin = originOf(request);
    return QJsonArray{QJsonObject{{"name", QStringLiteral("公共片库")},
                                  {"url", CmsSites::addressOf("lake", origin)},
                                  {"use_proxy", true},
                                  {"enabled", true}},
                      QJsonObject{{"name", QStringLiteral("维护中的片库")},
                                  {"url", CmsSites::addressOf("night", origin)},
                                  {"use_proxy", true},
                                  {"enabled", false}}};
}

Reply SearchSources::search(Request request) {
    sessions_.user(request);
    // The address merely picks one of the known sites and is never fetched. One that names none of
    // them is answered like a source that cannot be reached.
    const QString site = CmsSites::siteOf(request.query.value("source_url"));
    if (site.isEmpty())
        throw Refusal(502, QStringLiteral("无法访问这个片源"));
    const QJsonArray found = CmsSites::search(site, request.query.value("keyword"), originOf(request));
    return QJsonObject{{"data", QJsonObject{{"list", found}}}};
}

Reply SearchSources::hotSearches(Request) {
    QJsonArray words;
    // These are the titles of the numbers 0, 10, 20, 30, 40 and 50 in CmsSites, so a search in
    // "lake" finds each. Change them together with its lists of places and things.
    for (const char* title :
         {"湖上的来信", "海边的列车", "雪线的夜航", "霓虹的灯火", "沙漠的电台", "山谷的修理铺"})
        words.append(QJsonObject{{"title", title}});
    const QJsonObject first{{"listInfo", words}};
    return QJsonObject{{"data", QJsonObject{{"mapResult", QJsonObject{{"0", first}}}}}};
}

Reply SearchSources::suggestions(Request request) {
    const QString key = request.query.value("key");
    QJsonArray names;
    // The empty ending gives back the key itself. The others complete a place to a title: "湖上"
    // becomes "湖上的来信".
    for (const char* ending : {"", "的来信", "的列车", "的夜航", "的灯火", "的电台"})
        names.append(QJsonObject{{"name", key + QString::fromUtf8(ending)}});
    return QJsonObject{{"code", "A00000"}, {"data", names}};
}
