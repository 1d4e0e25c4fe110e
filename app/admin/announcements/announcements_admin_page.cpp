#include "app/admin/announcements/announcements_admin_page.h"

#include "app/admin/announcements/announcement_requests.h"
#include "app/admin/console/admin_dialogs.h"
#include "app/admin/console/admin_editor.h"
#include "app/core/notices.h"
#include "platform/text/url_text.h"

Task<PagedList<AnnouncementRecord>::Page> AnnouncementsAdminPage::load() {
    PagedList<AnnouncementRecord>::Page page{.isLast = true};
    try {
        const AdminRequest request{.path = announcementsPath, .statusText = failedStatus};
        const Json reply = co_await sendAdminRequest(context(), request);
        for (const Json& record : requiredList(reply))
            page.items.push_back(readAnnouncementRecord(record));
    } catch (const Failure& failure) {
        throw Failure(QStringLiteral("加载失败: ") + failure.message());
    }
    co_return page;
}

Task<> AnnouncementsAdminPage::openEditor(AnnouncementRecord announcement) {
    const QVariantMap arguments{{"announcement", QVariant::fromValue(announcement)}};
    const bool isSaved = co_await openAdminEditor(context(), "AnnouncementEditorDialog", arguments,
                                                  QStringLiteral("保存成功"));
    if (isSaved)
        announcements_.refresh();
}

Task<> AnnouncementsAdminPage::deleteAnnouncement(AnnouncementRecord announcement) {
    auto& notices = app<Notices>();
    const QString question = QStringLiteral("确定要删除这条公告吗？\n标题: ") + announcement.title;
    const bool isConfirmed = co_await notices.confirmDeleting(QStringLiteral("确认删除"), question);
    if (!isConfirmed)
        co_return;
    try {
        const AdminRequest request{.path = announcementsPath + pathSegment(announcement.id),
                                   .method = "DELETE",
                                   .statusText = failedStatus};
        co_await sendAdminRequest(context(), request);
        announcements_.refresh();
        notices.showSnackBar(QStringLiteral("删除成功"));
    } catch (const Failure& failure) {
        notices.showSnackBar(QStringLiteral("删除失败: ") + failure.message());
    }
}

Task<> AnnouncementsAdminPage::broadcastToRooms() {
    const QVariant outcome = co_await app<Navigator>().open("RoomBroadcastSheet");
    if (outcome.isValid() && outcome != perhapsSaved)
        app<Notices>().showSnackBar(outcome.toString());
}
