#include "app/admin/rooms/admin_rooms_page.h"

#include "app/admin/console/admin_dialogs.h"
#include "app/admin/console/admin_request.h"
#include "app/core/notices.h"
#include "platform/text/date_text.h"
#include "platform/text/url_text.h"

namespace {

const QString everyRoom = QStringLiteral("全部");
const QString publicRooms = QStringLiteral("公开");
const QString privateRooms = QStringLiteral("私密");

bool passes(const AdminRoom& room, const QString& filter) {
    return filter == everyRoom || (filter == privateRooms && room.privacy == AdminRoom::Private) ||
           (filter == publicRooms && room.privacy == AdminRoom::Public);
}

} // namespace

AdminRoomsPage::AdminRoomsPage() {
    connect(&rooms_, &PagedListModel::stateChanged, this, &AdminRoomsPage::changed);
}

QStringList AdminRoomsPage::filters() { return {everyRoom, publicRooms, privateRooms}; }

void AdminRoomsPage::setFilter(const QString& filter) {
    filter_ = filter;
    rooms_.narrow([filter](const AdminRoom& room) { return passes(room, filter); });
}

int AdminRoomsPage::countForFilter(const QString& filter) const {
    return int(
        std::ranges::count_if(rooms_.all(), [&](const AdminRoom& room) { return passes(room, filter); }));
}

QVariantMap AdminRoomsPage::counts() const {
    QVariantMap counts;
    for (const QString& filter : filters())
        counts.insert(filter, countForFilter(filter));
    return counts;
}

void AdminRoomsPage::search(const QString& text) {
    wanted_ = text;
    rooms_.refresh();
}

Task<std::vector<AdminRoom>> AdminRoomsPage::load() {
    const std::optional<QString> text = std::exchange(wanted_, std::nullopt);
    try {
        co_return co_await fetchAdminRooms(context(), text);
    } catch (const Failure& failure) {
        throw Failure((text ? QStringLiteral("搜索失败: ") : QStringLiteral("加载失败: ")) +
                      failure.message());
    }
}

Task<> AdminRoomsPage::editRoom(AdminRoom room) {
    const QVariantMap arguments{{"room", QVariant::fromValue(room)}};
    const bool isSaved =
        co_await openAdminEditor(context(), "AdminRoomEditDialog", arguments, QStringLiteral("保存成功"));
    if (isSaved)
        rooms_.refresh();
}

Task<> AdminRoomsPage::deleteRoom(AdminRoom room) {
    auto& notices = app<Notices>();
    const QString question =
        QStringLiteral("确定要删除这个房间吗？\n\n房间名称: %1\n房间号: %2").arg(room.title(), room.code);
    const bool isConfirmed = co_await notices.confirmDeleting(QStringLiteral("确认删除"), question);
    if (!isConfirmed)
        co_return;
    try {
        AdminRequest request{.path = "/admin/rooms/" + pathSegment(room.id), .method = "DELETE"};
        co_await sendAdminRequest(context(), std::move(request));
    } catch (const Failure& failure) {
        co_return notices.showSnackBar(QStringLiteral("删除失败: ") + failure.message());
    }
    rooms_.refresh();
    notices.showSnackBar(QStringLiteral("删除成功"));
}

Task<std::vector<AdminRoomMessage>> AdminRoomsPage::loadMessages(QString roomId) {
    AdminRequest request{.path = "/admin/rooms/" + pathSegment(roomId) + "/messages"};
    const Json reply = co_await sendAdminRequest(context(), std::move(request));
    std::vector<AdminRoomMessage> messages;
    for (const Json& record : requiredList(reply))
        messages.push_back({.username = textAt(record, "username"),
                            .content = textAt(record, "content"),
                            .time = writtenMinute(textAt(record, "created_at"))});
    co_return messages;
}

Task<> AdminRoomsPage::showRoomMessages(AdminRoom room) {
    try {
        Task<std::vector<AdminRoomMessage>> loading = latestMessages_(loadMessages(room.id));
        messages_ = co_await loading;
    } catch (const Failure& failure) {
        co_return app<Notices>().showSnackBar(QStringLiteral("获取消息失败: ") + failure.message());
    }
    filterMessages();
    app<Navigator>().show(QStringLiteral("AdminRoomMessagesSheet"), {{"page", QVariant::fromValue(this)}});
}

void AdminRoomsPage::filterMessages() {
    std::vector<AdminRoomMessage> shown;
    std::ranges::copy_if(messages_, std::back_inserter(shown), [this](const AdminRoomMessage& message) {
        return includeSystemMessages_ || !message.isSystem();
    });
    shownMessages_.show(std::move(shown));
}

void AdminRoomsPage::setIncludeSystemMessages(bool include) {
    includeSystemMessages_ = include;
    filterMessages();
    emit changed();
}
