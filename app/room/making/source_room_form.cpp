/*
 * Turns a SourceRoom into a form that can be filled in, and its answers into a room. The
 * constructor shares the wishes out between RoomForm, the episode choice and the source's own
 * extra value. create() then checks the form, finds the video, sends it and emits `created`; a
 * failure on the way ends in a toast and leaves the form usable.
 */
#include "app/room/making/source_room_form.h"

#include "app/core/locale_notifier.h"
#include "app/core/notices.h"

namespace {

constexpr int longestName = 50;

// The dots count towards the limit: a name of 60 characters keeps its first 47 and ends up with
// 50.
QString shortened(const QString& name) {
    return name.size() > longestName ? name.left(longestName - 3) + QStringLiteral("...") : name;
}

// A secret outweighs the source's own publicText, because whoever opens the room to all has to
// read what is given away.
QString publicTextOf(const SourceRoom& room) {
    return room.secret.isEmpty() ? room.publicText
                                 : QStringLiteral("所有人都能在房间列表看到并进入，也就能得到") + room.secret;
}

} // namespace

// The base class reads `room` before it is moved into room_. From then on only room_ may be read,
// which is why extra_ is taken from there.
SourceRoomForm::SourceRoomForm(AppContext& context, SourceRoom room)
    : RoomForm(context,
               {.nameIfEmpty = room.nameIfEmpty,
                .maySmallBePublic = room.maySmallBePublic,
                .privateText = room.privateText,
                .publicText = publicTextOf(room)},
               room.maxMembers)
    , room_(std::move(room))
    , extra_(room_.extra) {
    setName(shortened(room_.name));
    const SourceRoom::Episodes& offered = room_.episodes;
    episodes_.names = offered.names;
    episodes_.details = offered.details;
    episodes_.current = offered.current;
    episodes_.most = offered.most;
    episodes_.isInClickOrder = offered.isInClickOrder;
    episodes_.isNeverEmpty = offered.isNeverEmpty;
    // A single episode is chosen at once. episodes() offers no choice for it, and without this
    // canSubmit() would stay false.
    episodes_.setChosen(offered.names.size() == 1 ? QList<int>{0} : offered.chosen);
    connect(&episodes_, &EpisodeChoice::changed, this, &RoomForm::changed);
}

QString SourceRoomForm::title() const {
    return room_.title.isEmpty() ? context().get<LocaleNotifier>().text(QStringLiteral("创建房间"),
                                                                        QStringLiteral("Create Room"))
                                 : room_.title;
}

// A source without episodes needs no choice; one with episodes needs at least one chosen.
bool SourceRoomForm::canSubmit() const {
    return !isSending() && !isExtraPending_ && (episodes_.names.isEmpty() || !episodes_.chosen().isEmpty());
}

Task<std::optional<Json>> SourceRoomForm::findVideo() {
    if (!room_.findVideo)
        co_return room_.video;
    setSending(true);
    // Runs however the search ends, by a result, a cancellation or a failure, so the button is not
    // left blocked.
    const Finally done(this, [this] { setSending(false); });
    SourceRoom::Wishes wishes{episodes_.chosen(), extra_};
    const Task<std::optional<Json>> finding = room_.findVideo(std::move(wishes));
    co_return co_await finding;
}

Task<> SourceRoomForm::create() {
    if (!canSubmit() || !check())
        co_return;
    const QString problem = QStringLiteral("创建房间失败");
    try {
        const std::optional<Json> video = co_await findVideo();
        if (!video)
            co_return;
        const Json room = co_await send(*video);
        emit created(jsonToVariant(room).toMap());
    } catch (const Cancelled&) {
        // The person has turned away from the search for addresses, and is back at the form.
    } catch (const Failure& failure) {
        // Keeps the sentence from standing there twice: "创建房间失败（500）" is shown as it is, while
        // "超时" becomes "创建房间失败: 超时".
        const bool saysIt = failure.message().startsWith(problem);
        context().get<Notices>().showErrorToast(saysIt ? failure.message()
                                                       : problem + QStringLiteral(": ") + failure.message());
    }
}
