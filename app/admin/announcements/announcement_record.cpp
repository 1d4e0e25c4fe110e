#include "app/admin/announcements/announcement_record.h"

#include "platform/text/date_text.h"

namespace {

QString timesOf(const Json& record) {
    const QString created = textAt(record, "created_at");
    const QString updated = textAt(record, "updated_at");
    const QString creation = QStringLiteral("创建于 ") + writtenMinute(created);
    return updated.isEmpty() || updated == created
               ? creation
               : QStringLiteral("更新于 %1 · %2").arg(writtenMinute(updated), creation);
}

} // namespace

AnnouncementRecord readAnnouncementRecord(const Json& record) {
    AnnouncementRecord announcement;
    const Json& id = valueAt(record, "id");
    announcement.id = id.is_string() ? id.get<QString>() : jsonText(id);
    announcement.title = textAt(record, "title");
    announcement.content = textAt(record, "content");
    if (const QString type = textAt(record, "type"); type == u"feature" || type == u"update")
        announcement.type = type;
    announcement.isInHome = valueAt(record, "show_in_home") == Json(true);
    announcement.isPopup = valueAt(record, "show_as_popup") == Json(true);
    announcement.times = timesOf(record);
    return announcement;
}
