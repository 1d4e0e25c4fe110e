/*
 * Holds the entries of a form, checks them and sends the request for a new room. Both setters and
 * create() report through changed(); created() fires only once the service has answered with a
 * room.
 */
#include "app/room/making/detail_create_room_dialog.h"

#include "app/core/notices.h"
#include "app/room/record/room_api.h"

void DetailCreateRoomDialog::setName(const QString& name) {
    name_ = name;
    if (!name.trimmed().isEmpty())
        nameError_.clear();
    emit changed();
}

void DetailCreateRoomDialog::setMaxMembers(const QString& text) {
    maxMembers_ = text;
    // Text that is no number counts as 0 here, so an empty field also forces privacy. A later
    // larger number leaves isPrivate_ set.
    if (mustBePrivate())
        isPrivate_ = true;
    emit changed();
}

Task<> DetailCreateRoomDialog::create() {
    if (isCreating_)
        co_return;
    if (checksEntries_ && name_.trimmed().isEmpty()) {
        nameError_ = QStringLiteral("房间名称不能为空");
        emit changed();
        co_return;
    }
    const QString problem = QStringLiteral("创建房间失败: ");
    bool isNumber = false;
    const int limit = maxMembers_.trimmed().toInt(&isNumber);
    if (checksEntries_ && !isNumber)
        co_return app<Notices>().showSnackBar(problem + QStringLiteral("最大人数不是整数"));
    Json body{{"name", checksEntries_ ? name_.trimmed() : name_}};
    body.update(variantToJson(video_));
    // Without checksEntries_, text that is not an integer arrives here as 0.
    body["max_members"] = limit;
    body["is_private"] = isPrivate_ || mustBePrivate();
    isCreating_ = true;
    emit changed();
    try {
        const Json room = co_await app<RoomApi>().createRoom(body);
        emit created(jsonToVariant(room).toMap());
        // Leaves isCreating_ set, so another submit() after success returns at once; only a
        // failure opens the form again.
        co_return;
    } catch (const RoomRefusal& refusal) {
        app<Notices>().showSnackBar(problem + refusal.replyText);
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(problem + failure.message());
    }
    isCreating_ = false;
    emit changed();
}
