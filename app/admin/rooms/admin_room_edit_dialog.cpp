#include "app/admin/rooms/admin_room_edit_dialog.h"

#include "app/core/notices.h"
#include "platform/text/url_text.h"

namespace {

template <class T> T wanted(const T& typed, const T& before, const T& now) {
    return typed == before ? now : typed;
}

} // namespace

void AdminRoomEditDialog::setRoom(const AdminRoom& room) {
    room_ = room;
    name_.setText(room_.name);
    videoUrl_.setText(room_.videoUrl);
    maxMembers_ = int(room_.memberLimit);
    isPrivate_ = room_.isPrivate();
    emit changed();
}

void AdminRoomEditDialog::setMaxMembers(int limit) {
    maxMembers_ = limit;
    emit changed();
}

void AdminRoomEditDialog::setPrivate(bool isPrivate) {
    isPrivate_ = isPrivate;
    emit changed();
}

Task<Json> AdminRoomEditDialog::changedRecord() {
    const std::vector<AdminRoom> rooms = co_await fetchAdminRooms(context());
    const auto now = std::ranges::find(rooms, room_.id, &AdminRoom::id);
    if (now == rooms.end())
        throw Failure(QStringLiteral("房间已不存在"));
    Json record;
    record["name"] = wanted(name_.text(), room_.name, now->name);
    record["video_url"] = wanted(videoUrl_.text(), room_.videoUrl, now->videoUrl);
    record["max_members"] = wanted<qint64>(maxMembers_, room_.memberLimit, now->memberLimit);
    record["is_private"] = int(wanted(isPrivate_, room_.isPrivate(), now->isPrivate()));
    co_return record;
}

Task<Json> AdminRoomEditDialog::sendChanges() {
    const Json record = co_await changedRecord();
    AdminRequest request{.path = "/admin/rooms/" + pathSegment(room_.id), .method = "PUT", .body = record};
    co_return co_await sendAdminRequest(context(), std::move(request));
}

Task<> AdminRoomEditDialog::save() {
    if (isSending() || !FormField::checkAll({&name_, &videoUrl_}))
        co_return;
    try {
        co_await sendAll(sendChanges());
    } catch (const Failure& failure) {
        co_return app<Notices>().showSnackBar(QStringLiteral("保存失败: ") + failure.message());
    }
    emit saved();
}
