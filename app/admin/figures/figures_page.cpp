/*
 * Fetches figures for a range of days and hands them to the subclass. load() settles the range,
 * fetch() asks for it, and show() lets take() read the answer before it records the range and
 * emits changed. Choosing other days sets chosen_ and runs the same path again.
 */
#include "app/admin/figures/figures_page.h"

#include "app/admin/console/admin_request.h"
#include "app/ui/pickers/calendar.h"
#include "platform/clock/clock.h"

QString FiguresPage::rangeText() const {
    return shown_ ? dayText(shown_->first) + QStringLiteral(" 至 ") + dayText(shown_->last) : QString();
}

DayRange FiguresPage::wantedDays() const {
    // Both ends count, so 7 days up to 2026-03-30 begin at 2026-03-24.
    const QDate today = app<Clock>().now().date();
    return chosen_.value_or(DayRange{today.addDays(1 - source_.days), today});
}

void FiguresPage::load() {
    const DayRange days = wantedDays();
    loading_.run(fetch(days), [this, days](const Json& reply) { show(reply, days); });
}

Task<Json> FiguresPage::fetch(DayRange days) {
    const AdminRequest request{
        .path = QStringLiteral("%1?start_date=%2&end_date=%3")
                    .arg(QLatin1String(source_.path), dayText(days.first), dayText(days.last)),
        .refusedText = QString::fromUtf8(source_.refusedText)};
    try {
        const Json reply = co_await sendAdminRequest(context(), request);
        co_return reply;
    } catch (const AdminRefusal&) {
        // Its text already begins with refusedText; the handler below would put failedText before
        // that.
        throw;
    } catch (const Failure& failure) {
        throw explained(failure);
    }
}

void FiguresPage::show(const Json& reply, const DayRange& days) {
    try {
        take(reply, days);
    } catch (const Failure& failure) {
        throw explained(failure);
    }
    // Set after take(), because when that throws, the range must still name the figures on the
    // page.
    shown_ = days;
    emit changed();
}

Failure FiguresPage::explained(const Failure& failure) const {
    return Failure(QString::fromUtf8(source_.failedText) + failure.message());
}

Task<> FiguresPage::askForDays() {
    const DayLimits limits{QDate(2020, 1, 1), app<Clock>().now().date()};
    const std::optional<DayRange> chosen =
        co_await showDateRangePickerDialog(app<Navigator>(), wantedDays(), limits);
    if (!chosen)
        co_return;
    chosen_ = chosen;
    load();
}
