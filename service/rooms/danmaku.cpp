/*
 * Answers as a comment service that knows a single film with a single episode. A client gets from
 * a file name or a keyword to the film's id, from there to the episode's, and with that to the
 * comments; match hands out both ids at once. Nothing is stored but the comments, which are made
 * up on the first request. The first placeholder in the paths is not read.
 */
#include "service/rooms/danmaku.h"

#include <QRandomGenerator>

namespace {

// The id that match and episodes give out and comments compares with; they must agree, or the film
// has no comments.
constexpr int episode = 10001;
/// The demo's film is short, and the others are there for who plays a longer one under its name.
constexpr double seconds = 24 * 60;
// So many comments fall into the first 24 seconds, so that even a short film shows plenty: 60
// there, while the other 2340 spread over 1440 seconds, fewer than two a second.
constexpr int inTheBeginning = 60;
const QString film = QStringLiteral("湖上的夜晚");

/// What people write to a quiet film by a lake; the same each time.
QJsonArray writtenComments() {
    const QStringList words{"来了来了",       "前排",           "好安静啊",       "这光影绝了",
                            "哈哈哈哈",       "灯亮了！",       "和他一起看的",   "晚安，湖",
                            "第二遍了",       "配乐叫什么？",   "船夫好帅",       "泪目",
                            "想去这里住几天", "弹幕护体",       "此处应有掌声 👏", "有人一起看吗？",
                            "好美 ✨",         "刚下班，来放松", "前方高能",       "这段我能看一百遍",
                            "月亮出来了 🌙",   "awsl",           "慢慢来，比较快", "导演懂我"};
    const QList<int> colours{0xFFFFFF, 0xFFFFFF, 0xFFFFFF, 0xFFD180, 0x80D8FF, 0xFF80AB, 0xA7FFEB, 0xFFFF8D};
    // The fixed seed makes the draws repeat. They all come from this one generator in order, so a
    // draw added, removed or moved changes the comments after it.
    QRandomGenerator random(7);
    QJsonArray comments;
    for (int id = 0; id < 2400; ++id) {
        // One of 40 equally likely places: 0 gives 5, 1 gives 4, and the other 38 give 1. Of 2400
        // comments, about 60 get a 5 and about 60 a 4.
        const int place = random.bounded(40);
        const QString facts = QStringLiteral("%1,%2,%3,%4")
                                  .arg(random.bounded(id < inTheBeginning ? 24.0 : seconds), 0, 'f', 2)
                                  .arg(place == 0   ? 5
                                       : place == 1 ? 4
                                                    : 1)
                                  .arg(colours[random.bounded(colours.size())])
                                  .arg(random.bounded(900));
        comments.append(QJsonObject{{"cid", id}, {"p", facts}, {"m", words[random.bounded(words.size())]}});
    }
    return comments;
}

} // namespace

Danmaku::Danmaku(HttpServer& server) {
    server.route("POST", "/danmaku/{}/api/v2/match", this, &Danmaku::match);
    server.route("GET", "/danmaku/{}/api/v2/search/anime", this, &Danmaku::search);
    server.route("GET", "/danmaku/{}/api/v2/bangumi/{}", this, &Danmaku::episodes);
    server.route("GET", "/danmaku/{}/api/v2/comment/{}", this, &Danmaku::comments);
}

Reply Danmaku::match(Request request) {
    if (!request.json()["fileName"].toString().contains(film))
        return QJsonObject{{"isMatched", false}, {"matches", QJsonArray()}};
    return QJsonObject{{"isMatched", true},
                       {"matches", QJsonArray{QJsonObject{{"episodeId", episode},
                                                          {"animeId", 1},
                                                          {"animeTitle", film},
                                                          {"episodeTitle", QStringLiteral("正片")}}}}};
}

Reply Danmaku::search(Request request) {
    const QString keyword = request.query["keyword"];
    QJsonArray works;
    // Looks both ways, so that a part of the title finds the film, and so does a longer text with
    // the title in it. An empty keyword is part of any title and finds it too.
    if (film.contains(keyword) || keyword.contains(film))
        works.append(QJsonObject{{"animeId", 1},
                                 {"animeTitle", film},
                                 {"typeDescription", QStringLiteral("电影")},
                                 {"episodeCount", 1}});
    return QJsonObject{{"animes", works}};
}

Reply Danmaku::episodes(Request request) {
    // The "animeId" from match and search, compared as text: "01" is refused.
    if (request.arguments[1] != QLatin1String("1"))
        throw Refusal(404, QStringLiteral("没有这部影片"));
    const QJsonObject only{{"episodeId", episode}, {"episodeTitle", QStringLiteral("正片")}};
    return QJsonObject{{"bangumi", QJsonObject{{"animeTitle", film}, {"episodes", QJsonArray{only}}}}};
}

Reply Danmaku::comments(Request request) {
    // Built once and kept while the process runs. An unknown episode gets an empty list with count
    // 0, not a refusal.
    static const QJsonArray written = writtenComments();
    const bool isKnown = request.arguments[1] == QString::number(episode);
    const QJsonArray comments = isKnown ? written : QJsonArray();
    return QJsonObject{{"count", comments.size()}, {"comments", comments}};
}
