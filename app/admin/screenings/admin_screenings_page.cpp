/*
 * Fills the administrators' list of screenings and opens the editor on one of its entries. load()
 * turns the service's reply into a single final page, where each entry carries its raw record
 * along. openEditor() hands such a record to the dialog, waits for its result and refreshes the
 * list after a save.
 */
#include "app/admin/screenings/admin_screenings_page.h"

#include "app/admin/console/admin_request.h"
#include "app/core/notices.h"

namespace {

PlannedScreening readPlanned(const Json& record, const QDateTime& now) {
    PlannedScreening screening;
    static_cast<Screening&>(screening) = readScreening(record, now);
    const QString room = textAt(record, "source_room_code");
    // A room code wins over the video address: a record that has both is shown by its room.
    screening.source = room.isEmpty() ? textAt(record, "video_url") : QStringLiteral("来自房间 ") + room;
    screening.isDaily = flagAt(record, "daily_repeat");
    screening.record = jsonToVariant(record);
    return screening;
}

} // namespace

Task<PagedList<PlannedScreening>::Page> AdminScreeningsPage::load() {
    PagedList<PlannedScreening>::Page page{.isLast = true};
    try {
        const AdminRequest request{.path = "/api/admin/screenings"};
        const Json reply = co_await sendAdminRequest(context(), request);
        for (const Json& record : requiredList(reply, "screenings"))
            page.items.push_back(readPlanned(record, app<Clock>().now()));
    } catch (const Failure& failure) {
        throw Failure(QStringLiteral("加载失败: ") + failure.message());
    }
    co_return page;
}

Task<> AdminScreeningsPage::openEditor(QVariant record) {
    // An invalid QVariant gives an empty map, which the dialog takes for a new screening.
    const QVariantMap arguments{{"screening", record.toMap()}};
    const QVariant isSaved = co_await app<Navigator>().open("ScreeningEditorDialog", arguments);
    if (!isSaved.toBool())
        co_return;
    screenings_.refresh();
    if (isSaved == true)
        app<Notices>().showSuccessToast(QStringLiteral("保存成功"));
}
