/*
 * Sorts pointers to the rooms by a key read once from each, then copies the rooms out in that
 * order.
 */
#include "app/room/lobby/room_order.h"

#include "platform/text/date_text.h"

namespace {

struct Place {
    explicit Place(const Json& room)
        : isOnline(valueAt(room, "is_online") == true)
        , changed(tryParseDateTime(textAt(room, "updated_at"))) {}

    // An online room without a date still comes before an offline one with a date.
    bool isOnline;
    std::optional<QDateTime> changed;
};

bool comesBefore(const Place& place, const Place& other) {
    if (place.isOnline != other.isOnline)
        return place.isOnline;
    // No date is less than any date.
    return place.changed > other.changed;
}

} // namespace

Json sortedLobbyRooms(const Json& rooms) {
    std::vector<std::pair<Place, const Json*>> places;
    for (const Json& room : rooms)
        places.emplace_back(room, &room);
    // Two undated rooms compare as equal, so only a stable sort keeps them as they came.
    std::ranges::stable_sort(places, &comesBefore, &std::pair<Place, const Json*>::first);
    Json sorted = Json::array();
    for (const auto& [place, room] : places)
        sorted.push_back(*room);
    return sorted;
}
