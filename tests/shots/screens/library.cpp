/*
 * Registers shots of the favourites, the watch history, the viewing archive and the details of a
 * video. The series built here serves twice, as an entry of the history and as the argument of the
 * detail page, so a change to it shows in both pictures.
 */
#include "tests/shots/shots.h"

#include "app/library/favorites_store.h"
#include "app/library/watch_history_store.h"

namespace {

QVariantMap series() {
    QStringList episodes;
    for (int number = 1; number <= 24; ++number)
        episodes.append(QStringLiteral("第%1集$%2?episode=%1").arg(number).arg(demoMedia("lake.mp4")));
    // The episodes go into a single string, parted by #, with a $ between name and address;
    // neither sign may occur inside a name or an address.
    return {{"title", "湖边四季"},
            {"videoUrl", episodes.join('#')},
            {"imageUrl", demoMedia("lake.jpg")},
            {"subtitle", "纪录片 / 全24集"},
            {"description", "导演: 林小满\n演员: 湖水,野鸭,守船的老人\n年份: 2026\n地区: 中国\n类型: 纪录片\n"
                            "简介: 同一片湖，十二个月。每一集是一个月里的一天，从清晨到夜里。"}};
}

void watchSomething(AppContext& context) {
    auto& history = context.get<WatchHistoryStore>();
    // The history takes JSON, so the variant map is converted first.
    history.addEntry(variantToJson(series()));
    history.addEntry({{"title", "湖上的夜晚"},
                      {"videoUrl", demoMedia("lake.mp4") + "?sign=1"},
                      {"imageUrl", demoMedia("lake.jpg")}});
    history.addEntry({{"title", "周末放映室"}, {"videoUrl", "room://123456"}, {"position", 3725}});
}

// Nothing here waits for an outcome or looks at one.
void syncFavorites(AppContext& context) { context.get<FavoritesStore>().syncWithServer(); }

const ScreensOfFeature screens([]() -> std::vector<Shot> {
    return {
        {.name = "favorites", .page = "FavoritesPage", .prepare = syncFavorites},
        {.name = "watch-history", .page = "WatchHistoryPage", .prepare = watchSomething},
        {.name = "viewing-archive", .page = "ViewingArchivePage"},
        {.name = "video", .page = "VideoDetailPage", .arguments = {{"video", series()}}},
    };
});

} // namespace
