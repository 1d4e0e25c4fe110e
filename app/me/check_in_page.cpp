/*
 * Runs the check-in that the page asks for and tells its outcome in a toast. Whether today is done
 * is known to CheckIn alone; the page keeps no copy.
 */
#include "app/me/check_in_page.h"

#include "app/core/notices.h"
#include "app/me/check_in.h"

void CheckInPage::refresh() { app<CheckIn>().refresh(); }

Task<> CheckInPage::sendDailyCheckIn() {
    auto& notices = app<Notices>();
    // A state not yet known is an invalid QVariant and reads as false, so the service decides.
    if (app<CheckIn>().isDone().toBool())
        co_return notices.showWarningToast(QStringLiteral("今天已经打卡过了"));
    try {
        const QString said = co_await app<CheckIn>().checkIn();
        emit checkedIn();
        notices.showSuccessToast(said);
    } catch (const Cancelled&) {
        // Passed on, so that a cancelled task ends without a toast.
        throw;
    } catch (const CheckInRefused& refusal) {
        const QString& reason = refusal.message();
        notices.showWarningToast(reason.isEmpty() ? QStringLiteral("打卡失败") : reason);
        // Perhaps it was done on another device.
        refresh();
    } catch (const Failure& failure) {
        notices.showWarningToast(QStringLiteral("打卡失败: ") + failure.message());
    }
}
