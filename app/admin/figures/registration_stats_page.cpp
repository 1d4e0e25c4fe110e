/*
 * Turns the answer about registrations into the texts and rows that the page shows. Totals stay
 * texts with "0" for a missing one, while the daily counts are read as numbers so that they can be
 * compared.
 */
#include "app/admin/figures/registration_stats_page.h"

#include "app/admin/console/admin_request.h"
#include "app/admin/figures/dashboard_figures.h"
#include "app/ui/pickers/calendar.h"
#include "platform/text/date_text.h"

void RegistrationStatsPage::take(const Json& reply, const DayRange&) {
    const Json& figures = requiredObject(reply);
    registeredToday_ = writtenAt(figures, "today_registrations", "0");
    allUsers_ = writtenAt(figures, "total_users", "0");
    newUsers_ = writtenAt(figures, "total_new_users", "0");
    activeUsers_ = writtenAt(figures, "active_users", "0");

    const Json& days = listAt(figures, "daily_stats");
    // The highest count must be known before the first row is built: with 2 and 8 registrations
    // the shares are 0.25 and 1. When it is 0, each share is 0 instead of a division by zero.
    qint64 busiest = 0;
    for (const Json& day : days)
        busiest = std::max(busiest, intAt(day, "registrations"));
    days_.clear();
    for (const Json& day : days) {
        const QString date = textAt(day, "date");
        const auto time = tryParseDateTime(date);
        const qint64 count = intAt(day, "registrations");
        // A date that cannot be parsed is shown as it came.
        days_.append(QVariantMap{{"label", time ? dayText(time->date()) : date},
                                 {"amount", QString::number(count) + QStringLiteral(" 人")},
                                 {"share", busiest < 1 ? 0 : double(count) / double(busiest)}});
    }
    recentUsers_.clear();
    for (const Json& user : listAt(figures, "recent_users"))
        recentUsers_.append(QVariantMap{{"name", textAt(user, "username")},
                                        {"email", textAt(user, "email")},
                                        {"createdAt", textAt(user, "created_at")}});
}
