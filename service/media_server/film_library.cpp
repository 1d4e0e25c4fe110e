/*
 * Builds the catalogue of one pretend media server in memory, from the constant tables below. The
 * constructor picks the contents by server name, addFilms and addSeries generate the entries, and
 * all of them are stored through add, which keeps the item list, the id index and the picture
 * index in step. After construction nothing changes, and find and pictureOf only look things up by
 * id. Items stay in the order they were added, which shows in the lists built from items().
 */
#include "service/media_server/film_library.h"

namespace {

// A tick is 100 nanoseconds, so a minute has 60 * 10,000,000. The 64-bit type matters: 112 minutes
// make 67,200,000,000 ticks, too many for an int.
constexpr qint64 ticksPerMinute = 600'000'000;
const QStringList covers{"city", "sea", "forest", "desert", "snow", "neon", "dusk"};

struct Film {
    const char* name;
    const char* cover;
    const char* genres;
    int year;
    double rating;
    int minutes;
};

// addFilms goes round this table repeatedly, so a row's position decides its ids: the first row
// becomes 1000, 1016, 1032 and so on. Moving rows changes which films the ids preset in
// MediaServer's constructor stand for. Genres are split at the comma without trimming, so put no
// space after it.
const Film films[] = {{"湖上的夜晚", "lake", "剧情,爱情", 2023, 8.7, 112},
                      {"最后一班轮渡", "sea", "剧情,悬疑", 2021, 8.1, 124},
                      {"屋顶上的星期天", "city", "喜剧,家庭", 2022, 7.6, 98},
                      {"沙漠列车", "desert", "冒险,西部", 2019, 7.9, 131},
                      {"雪线以上", "snow", "冒险,纪录片", 2020, 8.9, 104},
                      {"霓虹之下", "neon", "动作,科幻", 2024, 7.2, 118},
                      {"听见森林", "forest", "动画,奇幻", 2018, 8.4, 92},
                      {"黄昏信号", "dusk", "科幻,悬疑", 2023, 7.8, 109},
                      {"海边的修理铺", "sea", "剧情", 2017, 8.0, 101},
                      {"十二楼的灯", "city", "悬疑,惊悚", 2024, 7.4, 96},
                      {"一封寄错的信", "dusk", "爱情,喜剧", 2016, 7.1, 107},
                      {"极夜电台", "snow", "剧情,音乐", 2022, 8.2, 115},
                      {"绿洲以东", "desert", "历史,冒险", 2015, 7.7, 143},
                      {"雨林深处", "forest", "纪录片", 2021, 9.0, 88},
                      {"午夜面馆", "neon", "剧情,美食", 2020, 8.5, 94},
                      {"慢船", "lake", "剧情", 2014, 7.9, 126}};

const char* const overview =
    "一条船，一盏灯，两个多年没有说话的人。为了把父亲留下的旧船送到湖的另一头，兄妹二人在没有月亮的夜里出发。"
    "风浪、迷路和一台总在关键时刻熄火的发动机，让他们不得不重新开口。天亮之前，他们说完了十年里没有说出口的话"
    "。";

} // namespace

QJsonArray FilmLibrary::people() {
    const QList<QStringList> cast{{"沈星河", "哥哥"},      {"顾晚晴", "妹妹"}, {"周既明", "船夫"},
                                  {"林小满", "渡口老板"},  {"陈木舟", "父亲"}, {"许知遥", "医生"},
                                  {"Ada Lindgren", "旅人"}};
    QJsonArray all{QJsonObject{{"Name", "程远山"}, {"Type", "Director"}, {"Id", "p0"}}};
    // The size is read before the append, so the director's p0 is followed by p1 to p7.
    for (const QStringList& person : cast)
        all.append(QJsonObject{{"Name", person[0]},
                               {"Role", person[1]},
                               {"Type", "Actor"},
                               {"Id", 'p' + QString::number(all.size())}});
    return all;
}

FilmLibrary::FilmLibrary(const QString& server) {
    const auto library = [this](const char* id, const char* name, const char* type) {
        QJsonObject view{{"Id", id}, {"Name", name}, {"Type", "CollectionFolder"}};
        // A view without a type gets no CollectionType and names its item types instead, as the
        // family videos do.
        if (*type)
            view["CollectionType"] = type;
        else
            view["ItemTypes"] = QJsonArray{"Video"};
        libraries_.append(view);
    };
    library("1", "电影", "movies");
    if (server == QLatin1String("archive")) {
        serverName_ = QStringLiteral("万部影片");
        addFilms("1", 20000);
        return;
    }
    if (server != QLatin1String("home")) {
        serverName_ = QStringLiteral("书房片库");
        addFilms("1", 5);
        return;
    }
    serverName_ = QStringLiteral("客厅影院");
    // addSeries files every series under parent "2", so this id must stay in step with it.
    library("2", "剧集", "tvshows");
    library("3", "家庭录像", "");
    library("4", "音乐", "music");
    addFilms("1", 45);
    addSeries("201", "雪国特快", "snow", {12, 6});
    addSeries("202", "霓虹侦探", "neon", {8});
    addSeries("203", "森林来信", "forest", {4, 4, 4});
    add("301", "Video", "外婆的生日", "3", "lake")["ProductionYear"] = 2022;
    add("302", "Video", "第一次看海", "3", "sea")["ProductionYear"] = 2021;
}

QJsonObject FilmLibrary::find(const QString& id) const {
    // The index -1 marks an unknown id, since 0 is a valid place.
    const qsizetype place = places_.value(id, -1);
    return place < 0 ? QJsonObject() : items_[place];
}

QString FilmLibrary::pictureOf(const QString& id) const {
    // People are not in pictures_; their number picks a cover, going round after seven: p1 gets
    // "sea", p7 gets "city" again. No item id may therefore begin with p.
    if (id.startsWith('p'))
        return QStringLiteral("cover-%1.jpg").arg(covers[id.mid(1).toUInt() % covers.size()]);
    return pictures_.value(id);
}

// The returned reference points into items_ and holds only until the next add, which may move the
// list. Ids must be unique, because a repeated one would redirect both indexes to the newer item.
QJsonObject& FilmLibrary::add(const QString& id, const QString& type, const QString& name,
                              const QString& parent, const QString& cover) {
    // Must come before the append, while the size still equals the new item's index.
    places_.insert(id, items_.size());
    pictures_.insert(id,
                     cover == QLatin1String("lake") ? "lake.jpg" : QStringLiteral("cover-%1.jpg").arg(cover));
    items_.append(
        {{"Id", id},
         {"Type", type},
         {"Name", name},
         {"ParentId", parent},
         {"IsFolder", type == QLatin1String("Series") || type == QLatin1String("Season")},
         {"ImageTags", QJsonObject{{"Primary", "1"}}},
         {"BackdropImageTags", QJsonArray{"1"}},
         {"DateCreated", QStringLiteral("2024-%1-01").arg(items_.size() % 12 + 1, 2, 10, QChar('0'))}});
    return items_.last();
}

void FilmLibrary::addFilms(const QString& parent, int count) {
    constexpr int known = std::size(films);
    for (int number = 0; number < count; ++number) {
        // With 16 rows, number 35 is row 3 with sequel 2, so its name ends in " 3"; the first
        // round has no suffix.
        const Film& film = films[number % known];
        const int sequel = number / known;
        const QString name =
            QString(film.name) + (sequel ? QStringLiteral(" %1").arg(sequel + 1) : QString());
        QJsonObject& item = add(QString::number(1000 + number), "Movie", name, parent, film.cover);
        item["ProductionYear"] = film.year;
        item["CommunityRating"] = film.rating;
        item["OfficialRating"] = number % 3 ? "PG-13" : "G";
        item["RunTimeTicks"] = film.minutes * ticksPerMinute;
        item["Genres"] = QJsonArray::fromStringList(QString(film.genres).split(','));
        item["Overview"] = overview;
    }
}

void FilmLibrary::addSeries(const QString& id, const QString& name, const QString& cover,
                            const QList<int>& seasons) {
    // Fill in the series completely before adding seasons, as the next add may leave this
    // reference dangling. The same holds for each season's folder and its episodes.
    QJsonObject& series = add(id, "Series", name, "2", cover);
    series["ProductionYear"] = 2022;
    series["CommunityRating"] = 8.3;
    series["Genres"] = QJsonArray{"剧情", "悬疑"};
    series["Overview"] = overview;
    for (int season = 1; season <= seasons.size(); ++season) {
        const QString seasonId = QStringLiteral("s%1-%2").arg(id).arg(season);
        QJsonObject& folder = add(seasonId, "Season", QStringLiteral("第%1季").arg(season), id, cover);
        folder["SeriesId"] = id;
        folder["IndexNumber"] = season;
        for (int number = 1; number <= seasons[season - 1]; ++number) {
            const QStringList titles{"出发",     "第三个乘客", "停电",       "旧照片",
                                     "说谎的人", "雪夜",       "终点站之前", "回信"};
            // Titles repeat after eight, so episode 9 is called like episode 1. Odd episodes show
            // the series cover, even ones the lake.
            QJsonObject& episode =
                add(QStringLiteral("e%1-%2-%3").arg(id).arg(season).arg(number), "Episode",
                    titles[(number - 1) % titles.size()], seasonId, number % 2 ? cover : "lake");
            episode["SeriesId"] = id;
            episode["SeriesName"] = name;
            episode["SeasonId"] = seasonId;
            episode["IndexNumber"] = number;
            episode["ParentIndexNumber"] = season;
            episode["RunTimeTicks"] = filmSeconds * 10'000'000;
            episode["Overview"] = overview;
        }
    }
}
