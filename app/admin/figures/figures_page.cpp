#include "app/admin/figures/figures_page.h"

#include "app/admin/console/admin_request.h"
#include "app/core/notices.h"
#include "app/ui/pickers/calendar.h"
#include "platform/clock/clock.h"

QString FiguresPage::rangeText() const {
    return shown_ ? dayText(shown_->first) + QStringLiteral(" 至 ") + dayText(shown_->last) : QString();
}

DayRange FiguresPage::wantedDays() const {
    const QDate today = app<Clock>().now().date();
    return chosen_.value_or(DayRange{today.addDays(1 - source_.days), today});
}

Task<> FiguresPage::load() {
    const DayRange days = wantedDays();
    isLoading_ = true;
    emit changed();
    QString problem;
    try {
        const AdminRequest request{
            .path = QStringLiteral("%1?start_date=%2&end_date=%3")
                        .arg(QLatin1String(source_.path), dayText(days.first), dayText(days.last)),
            .refusedText = QString::fromUtf8(source_.refusedText)};
        const Json figures = co_await latest_(sendAdminRequest(context(), request));
        take(figures, days);
        shown_ = days;
        errorText_.clear();
    } catch (const AdminRefusal& refusal) {
        problem = refusal.message();
    } catch (const Failure& failure) {
        problem = QString::fromUtf8(source_.failedText) + failure.message();
    }
    isLoading_ = false;
    if (!shown_)
        errorText_ = problem;
    else if (!problem.isEmpty())
        app<Notices>().showSnackBar(problem);
    emit changed();
}

Task<> FiguresPage::askForDays() {
    const DayLimits limits{QDate(2020, 1, 1), app<Clock>().now().date()};
    const std::optional<DayRange> chosen =
        co_await showDateRangePickerDialog(app<Navigator>(), wantedDays(), limits);
    if (!chosen)
        co_return;
    chosen_ = chosen;
    co_await load();
}
