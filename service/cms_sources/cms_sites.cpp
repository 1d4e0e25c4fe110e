/*
 * Makes up the catalogues of three video sources from a fixed table, so nothing is stored and the
 * same number gives the same video each time. A video is known by its category and its number
 * there, from which titleOf and video derive the fields that differ. The answers to a listing and
 * to a search are both built of these, and search also serves callers that want the bare list.
 * Addresses inside a video start with the origin that the caller hands in.
 */
#include "service/cms_sources/cms_sites.h"

namespace {

// `videos` is how many the category has, numbered from 0, and `episodes` how many each of them
// has.
struct Category {
    int id;
    const char* name;
    int videos;
    int episodes;
};

struct Site {
    const char* id;
    const char* name;
    QList<Category> categories;
};

// The table is built once and lives as long as the program, so references to its sites and
// categories may be kept.
const QList<Site>& sites() {
    static const QList<Site> all{
        {"lake",
         "湖畔影视",
         {{1, "电影", 3000, 1},
          {2, "连续剧", 240, 24},
          {3, "综艺", 90, 12},
          {4, "动漫", 180, 12},
          {5, "纪录片", 60, 6}}},
        {"express", "长剧专线", {{1, "长篇剧集", 600, 900}, {2, "每日短剧", 300, 100}}},
        {"night", "午夜放映室", {{1, "悬疑", 36, 1}, {2, "科幻", 28, 1}, {3, "默片", 0, 1}}}};
    return all;
}

const Site& siteNamed(const QString& id) {
    for (const Site& site : sites())
        if (id == QLatin1String(site.id))
            return site;
    throw Refusal(404, QStringLiteral("没有这个片源"));
}

/// The same name for a number in every source, so that a search finds it in several.
QString titleOf(int number) {
    static const QStringList places{"湖上", "海边", "雪线", "霓虹", "沙漠", "山谷", "屋顶", "渡口", "森林"};
    static const QStringList things{"来信", "列车", "夜航", "灯火", "电台", "修理铺",
                                    "侦探", "旅人", "回声", "面馆", "信号", "星期天"};
    // 9 places and 12 things make 108 titles. The place changes with each number and the thing
    // after every 9: 0 is "湖上的来信", 9 is "湖上的列车". From 108 on they repeat with a counter, so 108 is
    // "湖上的来信 2".
    const int pairs = int(places.size() * things.size());
    const QString title = places[number % places.size()] + QStringLiteral("的") +
                          things[number / places.size() % things.size()];
    return number < pairs ? title : QStringLiteral("%1 %2").arg(title).arg(number / pairs + 1);
}

QJsonObject video(const Category& category, int number, const QString& origin) {
    static const QStringList covers{"city", "sea", "forest", "desert", "snow", "neon", "dusk"};
    // Episodes are joined by "#", and "$" parts the name of each from its address. The text grows
    // with the number of episodes, which is why a video should be built only when it goes into a
    // reply.
    QString playList;
    for (int episode = 1; episode <= category.episodes; ++episode)
        playList += QStringLiteral("%1第%2集$%3/media/lake.mp4?video=%4-%5&episode=%2")
                        .arg(episode > 1 ? "#" : "")
                        .arg(episode)
                        .arg(origin)
                        .arg(category.id)
                        .arg(number);
    // Years run from 2026 down to 2015, and the days of vod_time from 28 down to 1, so every date
    // exists.
    const QString year = QString::number(2026 - number % 12);
    // Number 7 of category 2 becomes 200007. Ids stay distinct within a site while no category
    // reaches 100,000 videos; two sites may share them, as their categories both count from 1.
    return {{"vod_id", category.id * 100'000 + number},
            {"vod_name", titleOf(number)},
            {"type_id", category.id},
            {"type_name", category.name},
            {"vod_en", ""},
            {"vod_time", QStringLiteral("2026-12-%1 20:15:00").arg(28 - number % 28, 2, 10, QChar('0'))},
            {"vod_remarks", category.episodes > 1 ? QStringLiteral("全%1集").arg(category.episodes) : "HD"},
            {"vod_play_from", "m3u8"},
            {"vod_class", category.name},
            {"vod_sub", number % 3 ? "" : QStringLiteral("又名：湖边往事")},
            {"vod_actor", "沈星河,顾晚晴,周既明"},
            {"vod_director", "程远山"},
            {"vod_area", "大陆"},
            {"vod_lang", "国语"},
            {"vod_year", year},
            {"vod_pic", QStringLiteral("%1/media/cover-%2.jpg").arg(origin, covers[number % covers.size()])},
            {"vod_blurb", "一条船，一盏灯，两个多年没有说话的人，在没有月亮的夜里出发。"},
            {"vod_content", "一条船，一盏灯，两个多年没有说话的人，在没有月亮的夜里出发。天亮之前，他们说完了"
                            "十年里没有说出口的话。"},
            {"vod_play_url", playList}};
}

QJsonArray classes(const Site& site) {
    QJsonArray classes;
    for (const Category& category : site.categories)
        classes.append(QJsonObject{{"type_id", category.id}, {"type_pid", 0}, {"type_name", category.name}});
    return classes;
}

} // namespace

CmsSites::CmsSites(HttpServer& server) {
    server.route("GET", "/cms/{}/api.php/provide/vod", this, &CmsSites::answer);
    server.route("GET", "/cms/sources.json", this, &CmsSites::sources);
}

// The path has to agree with the route in the constructor and with the "/cms/name/" that siteOf
// looks for.
QString CmsSites::addressOf(const QString& site, const QString& origin) {
    return origin + "/cms/" + site + "/api.php/provide/vod";
}

// Goes by the path alone, whatever the host. An address that names none of the sites gives an
// empty string.
QString CmsSites::siteOf(const QString& address) {
    for (const Site& site : sites())
        if (address.contains(QStringLiteral("/cms/%1/").arg(QLatin1String(site.id))))
            return QLatin1String(site.id);
    return {};
}

Reply CmsSites::sources(Request request) {
    QJsonArray list;
    for (const Site& site : sites())
        list.append(QJsonObject{{"name", site.name},
                                {"url", addressOf(QLatin1String(site.id), originOf(request))},
                                {"use_proxy", false}});
    return QJsonObject{{"sources", list}};
}

// Goes through the categories in their order and stops at 20 finds altogether, so early categories
// can use up the room of later ones. An empty keyword is contained in every title and gives the
// first 20 videos. An unknown site is refused with 404.
QJsonArray CmsSites::search(const QString& site, const QString& keyword, const QString& origin) {
    constexpr int most = 20;
    QJsonArray found;
    for (const Category& category : siteNamed(site).categories)
        for (int number = 0; number < category.videos && found.size() < most; ++number)
            if (titleOf(number).contains(keyword, Qt::CaseInsensitive))
                found.append(video(category, number, origin));
    return found;
}

Reply CmsSites::answer(Request request) {
    const Site& site = siteNamed(request.arguments[0]);
    const QString origin = originOf(request);
    const int page = std::max(1, request.query.value("pg", "1").toInt());
    // A missing limit means 20, but one that is no number reads as 0 and is raised to 1. The upper
    // bound keeps a page of long series from growing without end.
    const int limit = std::clamp(request.query.value("limit", "20").toInt(), 1, 100);
    QJsonObject reply{
        {"code", 1}, {"msg", QStringLiteral("数据列表")}, {"page", page}, {"limit", QString::number(limit)}};
    // A search puts whatever it finds on a single page: the page and limit asked for are repeated
    // in the reply but do not change the list.
    if (request.query.contains("wd")) {
        const QJsonArray found = search(request.arguments[0], request.query.value("wd"), origin);
        reply.insert("pagecount", 1);
        reply.insert("total", found.size());
        reply.insert("list", found);
        return reply;
    }
    // Without "t", or with one that is no number, this is 0 and stands for all categories.
    const int wanted = request.query.value("t").toInt();
    QJsonArray list;
    int total = 0;
    for (const Category& category : site.categories) {
        if (wanted != 0 && wanted != category.id)
            continue;
        // `total` runs on across categories and past the wanted page, since the page count needs
        // the full sum. With a limit of 20, page 2 takes the videos counted 20 to 39; a page
        // behind the end has an empty list.
        for (int number = 0; number < category.videos; ++number, ++total)
            if (total >= (page - 1) * limit && total < page * limit)
                list.append(video(category, number, origin));
    }
    // Rounds up: the 3570 videos of "lake" at 20 a page make 179 pages, the last one half full.
    reply.insert("pagecount", (total + limit - 1) / limit);
    reply.insert("total", total);
    reply.insert("list", list);
    reply.insert("class", classes(site));
    return reply;
}
