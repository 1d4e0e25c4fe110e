#include "app/admin/announcements/announcement_editor_dialog.h"

#include "app/admin/announcements/announcement_requests.h"
#include "app/core/notices.h"
#include "platform/text/url_text.h"

void AnnouncementEditorDialog::opened() {
    title_.setText(announcement_.title);
    content_.setText(announcement_.content);
    type_ = announcement_.type;
    isInHome_ = announcement_.isInHome;
    isPopup_ = announcement_.isPopup;
    emit changed();
}

Task<> AnnouncementEditorDialog::save() {
    if (isSending() || !FormField::checkAll({&title_, &content_}))
        co_return;
    const bool isNew = announcement_.id.isEmpty();
    const Json draft{{"title", title_.text().trimmed()},
                     {"content", content_.text().trimmed()},
                     {"type", type_},
                     {"show_in_home", isInHome_},
                     {"show_as_popup", isPopup_}};
    const AdminRequest request{.path = isNew ? announcementsPath
                                             : announcementsPath + pathSegment(announcement_.id),
                               .method = isNew ? "POST" : "PUT",
                               .body = draft,
                               .statusText = failedStatus,
                               .makesAnother = isNew};
    try {
        co_await send(request);
        emit saved();
    } catch (const Failure& failure) {
        app<Notices>().showSnackBar(QStringLiteral("保存失败: ") + failure.message());
    }
}
