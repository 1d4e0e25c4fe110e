/*
 * Answers requests for a rule repository, its mirror and the video sites from one fixed table. The
 * constructor ties the routes to the methods, which keep nothing between two requests. A client
 * reads the index, then a rule, and the addresses in that rule lead it back here: to the search,
 * from there to a title and on to its player. The pages are written by hand in search() and
 * title(), so their markup and the selectors in the table have to change together.
 */
#include "service/video_sites/rule_sites.h"

#include <QStringEncoder>
#include <QUrl>

namespace {

// The name is also part of the site's paths and the key by which siteNamed() finds it, compared as
// Latin-1. The object holds what is peculiar to the site; rule() adds the rest when it is asked
// for.
struct Site {
    const char* name;
    const char* displayName;
    const char* version;
    const char* type;
    const char* description;
    QJsonObject rule;
};

// Built on the first call and kept until the program ends, so the references that siteNamed()
// hands out stay valid. The index lists the sites in this order.
const std::vector<Site>& sites() {
    static const std::vector<Site> all{{"hupan",
                                        "湖畔动漫",
                                        "1.3.0",
                                        "anime",
                                        "更新快，有两条线路",
                                        {{"searchURL", "/search?wd=@keyword"},
                                         {"searchList", "ul.results > li"},
                                         {"searchName", "a.name"},
                                         {"searchResult", "a.name"},
                                         {"chapterRoads", "div.playlist"},
                                         {"chapterResult", "li a"}}},
                                       {"xinghe",
                                        "星河番剧",
                                        "1.10",
                                        "anime",
                                        "老番齐全",
                                        {{"searchURL", "/search?wd=@keyword"},
                                         {"searchList", "//ul[@class='results']/li"},
                                         {"searchName", "//a[@class='name']"},
                                         {"searchResult", "(//a)[1]"},
                                         {"chapterRoads", "//div[@class='playlist']"},
                                         {"chapterResult", "//li/a"}}},
                                       {"yingku",
                                        "山间影库",
                                        "2.0.1",
                                        "movie",
                                        "电影，点开就能看",
                                        {{"searchURL", "/search?wd=@keyword&submit=1"},
                                         {"usePost", true},
                                         {"noChapter", true},
                                         {"searchList", "ul.results > li"},
                                         {"searchName", "a.name"},
                                         {"searchResult", "a.name"},
                                         {"chapterRoads", ""},
                                         {"chapterResult", ""}}}};
    return all;
}

// An unknown name ends the request with a 404, so callers need not check what they get.
const Site& siteNamed(const QString& name) {
    for (const Site& site : sites())
        if (name == QLatin1String(site.name))
            return site;
    throw Refusal(404, QStringLiteral("没有这个规则"));
}

Reply page(const QString& site, const QString& body) {
    const bool isOld = site == QLatin1String("xinghe");
    const QString text =
        QStringLiteral("<!doctype html><html><head><meta charset=%1></head><body>%2</body></html>")
            .arg(isOld ? "gbk" : "utf-8", body);
    Reply reply;
    reply.type = "text/html";
    // GB18030 contains GBK: a character of GBK has the same bytes in both, so the page can call
    // itself gbk.
    reply.body = isOld ? QByteArray(QStringEncoder("GB18030")(text)) : text.toUtf8();
    return reply;
}

} // namespace

// The routes are given this object, so it has to live as long as the server may call it. What
// stands in the place of {} or {...} reaches the methods in request.arguments, in the order of the
// path: the site first, then the title or the episode.
RuleSites::RuleSites(HttpServer& server, Configuration& configuration) {
    configuration.addStandIn("rule_repository", "/rule-repository");
    configuration.addStandIn("rule_mirror", "/rule-mirror");
    server.route("GET", "/rule-repository/index.json", this, &RuleSites::index);
    server.route("GET", "/rule-repository/rules/{}", this, &RuleSites::rule);
    server.route("GET", "/rule-mirror/{...}", this, &RuleSites::mirror);
    server.route("GET", "/rule-site/{}/search", this, &RuleSites::search);
    server.route("POST", "/rule-site/{}/search", this, &RuleSites::search);
    server.route("GET", "/rule-site/{}/title/{}", this, &RuleSites::title);
    server.route("GET", "/rule-site/{}/play/{}", this, &RuleSites::play);
}

Reply RuleSites::index(Request) {
    QJsonArray rules;
    for (const Site& site : sites())
        rules.append(QJsonObject{{"name", site.name},
                                 {"version", site.version},
                                 {"description", QString::fromUtf8(site.description)},
                                 {"author", "xiaoyu"},
                                 {"type", site.type}});
    return rules;
}

Reply RuleSites::rule(Request request) {
    // sizeof counts the closing zero too, hence 6 - 1 = 5 characters are cut off: "hupan.json"
    // becomes "hupan".
    const Site& site = siteNamed(request.arguments[0].chopped(int(sizeof ".json") - 1));
    const QString address = originOf(request) + "/rule-site/" + QLatin1String(site.name);
    // A copy, since later requests read the same table.
    QJsonObject rule = site.rule;
    for (const auto& [key, value] : {std::pair{"api", "2"},
                                     {"type", site.type},
                                     {"name", site.name},
                                     {"displayName", site.displayName},
                                     {"version", site.version}})
        rule[QLatin1String(key)] = QString::fromUtf8(value);
    rule["baseURL"] = address;
    // The table has only the path. With the site's address in front, "/search?wd=@keyword" meets
    // the route /rule-site/{}/search; @keyword stays in it for the client to fill in.
    rule["searchURL"] = address + rule["searchURL"].toString();
    return rule;
}

// Behind the mirror's own path stands the address that is wanted, and it is judged by its text
// alone. rule() expects a file name as its first argument, so the last part is put there:
// ".../rule-repository/rules/hupan.json" gives "hupan.json", the same as on the direct route.
Reply RuleSites::mirror(Request request) {
    const QString wanted = request.arguments[0];
    if (wanted.endsWith(QLatin1String("/rule-repository/index.json")))
        return index(request);
    if (!wanted.contains(QLatin1String("/rule-repository/rules/")))
        throw Refusal(404, QStringLiteral("镜像里没有这个地址"));
    request.arguments = {wanted.section('/', -1)};
    return rule(request);
}

Reply RuleSites::search(Request request) {
    const QString site = request.arguments[0];
    const QString keyword = (request.method == "POST" ? request.form() : request.query).value("wd");
    QString results;
    if (!keyword.startsWith(QStringLiteral("没有")))
        for (const char* title : {"%1", "%1 第二季", "%1 剧场版 湖上的夜晚"}) {
            const QString name = QString::fromUtf8(title).arg(keyword);
            // The link has to be appended to the rule's baseURL as it is. Resolved as a browser
            // would do it, the leading slash would drop "/rule-site/hupan" and miss the route of
            // title(). The three places are filled in one pass, so a word such as "%3" is shown
            // unchanged; with one arg() after the other the site's name would land there.
            results += QStringLiteral("<li><a class=name href='/title/%1'>%2</a><span>%3</span></li>")
                           .arg(QString::fromLatin1(QUrl::toPercentEncoding(name)), name.toHtmlEscaped(),
                                QString::fromUtf8(siteNamed(site).displayName));
        }
    return page(site, "<ul class=results>" + results + "</ul>");
}

Reply RuleSites::title(Request request) {
    const QString site = request.arguments[0];
    // This site has no chapters, so the page of a title already holds the player. play() finds the
    // title where it otherwise finds the episode, in the second argument.
    if (site == QLatin1String("yingku"))
        return play(request);
    QString lists;
    // Two lists of different length, as two lines to choose from. The length is part of each link
    // and keeps them apart: the third episode is "/play/24-3" in the first and "/play/12-3" in the
    // second.
    for (const int count : {24, 12}) {
        lists += "<div class=playlist><ul>";
        for (int episode = 1; episode <= count; ++episode)
            lists += QStringLiteral("<li><a href='/play/%1-%2'>第 %2 集</a></li>").arg(count).arg(episode);
        lists += "</ul></div>";
    }
    return page(site, "<h1>" + request.arguments[1].toHtmlEscaped() + "</h1>" + lists);
}

// The same film plays for whatever was chosen; the query only makes the addresses differ.
// Percent-encoding also turns a quotation mark into %27, so a title cannot end the src attribute
// early.
Reply RuleSites::play(Request request) {
    return page(request.arguments[0],
                QStringLiteral("<video src='/media/lake.mp4?film=%1' controls autoplay muted></video>")
                    .arg(QString::fromLatin1(QUrl::toPercentEncoding(request.arguments[1]))));
}
