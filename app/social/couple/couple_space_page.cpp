/*
 * Keeps what the couple's page shows: loads it from the service, derives the stage, and runs the
 * changes that the person starts. Changes made through tell() end in reload() whether they were
 * taken or not, so the service decides what is shown next; setShowInRanking() instead updates
 * couple_ itself after a success. reload() also emits reloaded(), on which the request lists read
 * themselves anew. A clean-up of deleted accounts is kept in cleanUp_ and shared by those who ask
 * for it.
 */
#include "app/social/couple/couple_space_page.h"

#include "app/core/notices.h"
#include "app/ui/pickers/pickers.h"
#include "platform/text/log.h"

namespace {

const QString infoPath = QStringLiteral("/api/social/couple/info");
const QString promptKey = QStringLiteral("dont_show_ranking_prompt");

/// Of whoever the answer puts beside the person.
QString partnerEmail(const Json& info) {
    const char* key = flagAt(info, "is_separated") ? "cooling_period_info" : "couple";
    return textAt(objectAt(objectAt(info, key), "partner"), "email");
}

} // namespace

void CoupleSpacePage::reload() {
    // Whoever has been signed out meanwhile has been told why.
    if (!app<AuthSession>().isSignedIn())
        return;
    // Back to Loading just from Failed; in the other stages the old content stays until the answer
    // is there. It also makes a second failure fill the page again instead of becoming a toast.
    if (stage_ == Failed) {
        stage_ = Loading;
        emit changed();
    }
    load();
    emit reloaded();
}

Task<> CoupleSpacePage::loadCoupleInfo() {
    try {
        Json info = co_await latest_(read(infoPath));
        if (isDeletedAccountEmail(partnerEmail(info))) {
            co_await cleanUpDeletedAccounts();
            // The first answer describes the couple before the clean-up. This one is taken as it
            // is, even if it still names a deleted account, so there is no loop.
            info = co_await latest_(read(infoPath));
        }
        take(info);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("加载情侣信息失败: ") + failure.message());
        // With nothing to show yet, the failure becomes the page. Later failures leave stage_ and
        // the data alone.
        if (stage_ == Loading) {
            errorText_ = failure.message();
            stage_ = Failed;
        } else if (!app<Notices>().isShown()) {
            // Else the person still reads how the change went that this follows.
            app<Notices>().showErrorToast(failure.message());
        }
    }
    emit changed();
}

void CoupleSpacePage::take(const Json& info) {
    couple_ =
        readBoundCouple(objectAt(info, "couple"), app<AuthSession>().username(), app<Clock>().now().date());
    separation_ = readSeparation(valueAt(info, "cooling_period_info"));
    // Separation is checked first and wins over has_couple. That flag alone does not suffice
    // either: with "couple" null the stage is Single.
    stage_ = flagAt(info, "is_separated")                                        ? Separated
             : flagAt(info, "has_couple") && valueAt(info, "couple").is_object() ? Bound
                                                                                 : Single;
}

Task<> CoupleSpacePage::cleanUpDeletedAccounts() {
    // The task is kept rather than a flag, so whoever asks while it runs waits for the same one.
    // When the page and its request list both meet a deleted account, one POST goes out. It is not
    // reset, so a failed clean-up is not repeated by this page.
    if (!cleanUp_)
        cleanUp_ = requestCleanUp();
    return *cleanUp_;
}

// A Failure ends here in the log, so whoever waits goes on to the second read.
Task<> CoupleSpacePage::requestCleanUp() {
    try {
        Change change{.method = "POST", .path = "/api/social/couple/cleanup-inactive-users"};
        Task<Json> sending = send(std::move(change));
        const Json answer = co_await sending;
        logLine(QStringLiteral("数据清理完成: %1, 清理了 %2 条记录")
                    .arg(textAt(answer, "message"))
                    .arg(intAt(answer, "cleaned_count")));
        app<Notices>().showWarningToast(QStringLiteral("检测到相关用户已注销，已自动清理相关数据"));
    } catch (const Failure& failure) {
        logLine(QStringLiteral("清理数据失败: ") + failure.message());
    }
}

Task<> CoupleSpacePage::askPartner(bool isRestoring) {
    const QVariantMap arguments{{"isRestoring", isRestoring}};
    co_await app<Navigator>().open("CoupleRequestDialog", arguments);
    // However the dialog was closed: even an unsent or refused request may mean that things have
    // changed.
    reload();
}

Task<> CoupleSpacePage::chooseSetting() {
    const QVariantMap arguments{{"isRanked", couple_.isRanked}};
    const QVariant answer = co_await app<Navigator>().open("CoupleSettingsSheet", arguments);
    const QString choice = answer.toString();
    // A sheet closed without a choice gives an empty text, which matches none of these.
    if (choice == "nickname")
        co_await editNickname();
    else if (choice == "anniversary")
        co_await pickAnniversary();
    else if (choice == "ranking")
        co_await setShowInRanking(!couple_.isRanked);
    else if (choice == "break up")
        co_await breakUp();
}

Task<> CoupleSpacePage::editNickname() {
    const QVariantMap arguments{{"nickname", couple_.partnerNickname}};
    co_await app<Navigator>().open("EditNicknameDialog", arguments);
    reload();
}

Task<> CoupleSpacePage::pickAnniversary() {
    const QDate today = app<Clock>().now().date();
    const DayLimits limits{QDate(1900, 1, 1), today};
    // A stored day after today would lie outside the limits: with 2025-06-10 stored and 2025-06-01
    // as today, the picker starts at 2025-06-01.
    const QDate initial = couple_.anniversary.isValid() ? qMin(couple_.anniversary, today) : today;
    const std::optional<QDate> day = co_await showDatePickerDialog(app<Navigator>(), initial, limits);
    if (!day)
        co_return;
    Change change{.method = "PUT",
                  .path = infoPath,
                  .body = {{"anniversary_date", day->toString(Qt::ISODate)}},
                  .done = QStringLiteral("更新成功"),
                  .problem = QStringLiteral("更新失败")};
    const Task<std::optional<Json>> telling = tell(std::move(change));
    co_await telling;
    reload();
}

// Goes through send(), not tell(), so it neither checks nor sets isBusy, and it reports in toasts.
// The shown value changes after the service has taken it; a refusal reloads instead.
Task<> CoupleSpacePage::setShowInRanking(bool isShown) {
    try {
        Change change{.method = "PUT", .path = infoPath, .body = {{"show_in_ranking", isShown}}};
        Task<Json> sending = send(std::move(change));
        co_await sending;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("更新排行榜显示设置失败: ") + failure.message());
        app<Notices>().showErrorToast(QStringLiteral("设置失败，请稍后重试"));
        co_return reload();
    }
    couple_.isRanked = isShown;
    emit changed();
    app<Notices>().showSuccessToast(isShown ? QStringLiteral("已显示在排行榜中")
                                            : QStringLiteral("已从排行榜中隐藏"));
}

Task<> CoupleSpacePage::breakUp() {
    Notices::Question question{.title = QStringLiteral("解除绑定"),
                               .message = QStringLiteral("确定要解除情侣关系吗？这个操作不可撤销。"),
                               .confirmLabel = QStringLiteral("确定解除"),
                               .isDestructive = true,
                               .icon = QStringLiteral("warning")};
    const Task<bool> asking = app<Notices>().confirm(std::move(question));
    if (!co_await asking)
        co_return;
    Change change{.method = "DELETE",
                  .path = "/api/social/couple",
                  .done = QStringLiteral("已解除情侣关系"),
                  .problem = QStringLiteral("操作失败")};
    const Task<std::optional<Json>> telling = tell(std::move(change));
    co_await telling;
    reload();
}

Task<> CoupleSpacePage::showRanking() {
    auto& preferences = app<Preferences>();
    if (stage_ == Bound && !couple_.isRanked && !preferences.boolean(promptKey).value_or(false)) {
        const QVariant answer = co_await app<Navigator>().open("RankingVisibilityPrompt");
        // Closing the prompt without a choice also cancels the ranking; a "no" still leads on to
        // it.
        if (!answer.isValid())
            co_return;
        const QVariantMap choice = answer.toMap();
        // Stored whatever isShown says, so a refusal can be final too.
        if (choice["isLastTime"].toBool())
            preferences.set(promptKey, true);
        // Awaited, so the panel opens after the service has answered.
        if (choice["isShown"].toBool())
            co_await setShowInRanking(true);
    }
    app<Navigator>().show("CoupleRankingPanel");
}
