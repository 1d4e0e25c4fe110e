/*
 * Builds the watch history entry of a room from its record.
 */
#include "app/room/record/room_media_item.h"

#include "app/room/record/room_playlist.h"

Json nowPlayingMediaItem(const Json& room, std::optional<milliseconds> position) {
    const QString name = textAt(room, "name");
    const QString videoName = textAt(room, "video_name");
    const QString owner = textAt(room, "owner_username");
    // A name of blanks counts as none; then the film's name serves, then a fixed text.
    const QString title = !name.trimmed().isEmpty() ? name
                          : !videoName.isEmpty()    ? videoName
                                                    : QStringLiteral("一起看");
    QStringList subtitle;
    if (!owner.isEmpty())
        subtitle.append(QStringLiteral("房主 ") + owner);
    if (!videoName.isEmpty())
        subtitle.append(videoName);
    const QString code = textAt(room, "room_code");
    const Json& isPrivate = valueAt(room, "is_private");
    // The position is in whole seconds, cut and not rounded: 90500 ms gives 90, and a saved
    // "current_time" of 12.7 gives 12. "isPrivate" is true only for true or 1, so a record that
    // does not say counts as not private, the opposite of isRoomPrivate().
    return {{"title", title},
            {"videoUrl", "room://" + code},
            {"imageUrl", textAt(room, "video_avatar")},
            {"description", videoName},
            {"subtitle", subtitle.join(QStringLiteral(" · "))},
            {"sourceType", "room"},
            {"roomCode", code},
            {"roomName", title},
            {"videoName", videoName},
            {"ownerUsername", owner},
            {"isPrivate", isPrivate == true || isPrivate == 1},
            {"position", position ? *position / 1s : savedPositionOf(room) / 1000}};
}
