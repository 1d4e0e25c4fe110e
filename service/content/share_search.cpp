/*
 * Answers a search with made-up results. Nothing is stored: each entry follows from the keyword
 * and its number alone, so pages fit together and the same question gets the same answer.
 */
#include "service/content/share_search.h"

namespace {

// Not a multiple of ten, so pages of 10 hold 10, 10 and 3.
constexpr int found = 23;

QJsonObject share(const QString& keyword, int number, const Request& request) {
    const QString key = "demo" + QString::number(number);
    const QStringList links{
        originOf(request) + "/quark/s/" + key + "?pwd=k1v0", "https://www.123pan.com/s/" + key + "?pwd=k1v0",
        "https://cloud.189.cn/t/" + key + "?pwd=k1v0", "https://115cdn.com/s/" + key + "?password=k1v0"};
    const QStringList titles{QStringLiteral("%1 第%2季 全12集 1080P"),
                             QStringLiteral("《%1》%2 部合集 国语中字"), QStringLiteral("%1 导演剪辑版 %2")};
    // The remainders vary the entries independently. Number 1 gets the second title, the second
    // link, 2 files of 1.3GB, 3830 views and December 27. With more than 25 results the views
    // would turn negative.
    return {{"id", number},
            {"title", titles[number % 3].arg(keyword).arg(number)},
            {"url", links[number % 4]},
            {"size", number % 2 ? QStringLiteral("共 %1 个文件 %2GB").arg(number + 1).arg(number * 1.3)
                                : QStringLiteral("-")},
            {"views", number % 5 == 4 ? 0 : 4000 - 170 * number},
            {"updatetime", QStringLiteral("2026-12-%1 20:15:00").arg(28 - number, 2, 10, QChar('0'))}};
}

} // namespace

ShareSearch::ShareSearch(HttpServer& server, Configuration& configuration) {
    configuration.addStandIn("share_search", "/share-search");
    server.route("POST", "/share-search/search", this, &ShareSearch::search);
}

Reply ShareSearch::search(Request request) {
    const QJsonObject wanted = request.json();
    const QString keyword = wanted["keyword"].toString();
    const int total = keyword.startsWith(QStringLiteral("没有")) ? 0 : found;
    const int size = std::clamp(wanted["pageSize"].toInt(), 1, 50);
    // A missing page counts as the first, a missing size as 1. Page 3 of 10 starts at 20; a page
    // past the end is empty but still tells the total.
    const int start = (std::max(1, wanted["page"].toInt()) - 1) * size;
    QJsonArray list;
    for (int number = start; number < std::min(total, start + size); ++number)
        list.append(share(keyword, number, request));
    return QJsonObject{{"code", 200}, {"msg", "ok"}, {"data", QJsonObject{{"list", list}, {"total", total}}}};
}
