/*
 * Shows the timeline as a single page and lets the person add to it or delete from it. Adding
 * leads through the picture picker and the "AddMomentSheet", then loads the list again; deleting
 * removes just the one entry, once the service has agreed.
 */
#include "app/social/couple/couple_moments_page.h"

#include "app/core/notices.h"
#include "app/ui/media/picture_upload.h"

Task<CoupleMomentsPage::Moments::Page> CoupleMomentsPage::loadTimeline() {
    const Json answer = co_await read("/api/social/couple/timeline");
    // A missing "items" passes, but one that is not a list is reported as a failure rather than
    // shown as an empty timeline.
    if (answer.contains("items") && !valueAt(answer, "items").is_array())
        throw Failure(QStringLiteral("加载失败: 答复不是时间线"));
    co_return Moments::Page{groupByMonth(listAt(answer, "items")), true};
}

Task<> CoupleMomentsPage::pickAndAddMoment() {
    const auto file = co_await pickPicture(app<Navigator>(), QStringLiteral("选择照片"));
    if (!file)
        co_return;
    const QVariantMap arguments{{"file", *file}};
    const QVariant saved = co_await app<Navigator>().open("AddMomentSheet", arguments);
    // Leaving the sheet without an answer gives an invalid value and spares the reload.
    // AddMomentSheet sets a usual answer after an unanswered sending, since the moment may exist
    // by then.
    if (saved.isValid())
        moments_.refresh();
}

Task<> CoupleMomentsPage::deleteMoment(qint64 id) {
    // One press of a finger can ask twice.
    if (std::exchange(isDeleting_, true))
        co_return;
    const Finally over(this, [this] { isDeleting_ = false; });
    const Task<bool> asking =
        app<Notices>().confirmDeleting(QStringLiteral("删除这条记录？"), QStringLiteral("删除后无法恢复。"));
    if (!co_await asking)
        co_return;
    try {
        Change change{.method = "DELETE",
                      .path = QStringLiteral("/api/social/couple/moments/%1").arg(id),
                      .problem = QStringLiteral("删除失败")};
        Task<Json> sending = send(std::move(change));
        co_await sending;
        // Matches CoupleMoment::key() of a recorded moment, which is its id as plain text.
        moments_.remove(QString::number(id));
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(failure.message());
    }
}
