/*
 * Wraps dialogs opened by name in typed coroutines. Each packs its arguments into a map, waits for
 * the navigator's answer and converts it back, with std::nullopt when there is none. Days travel
 * as the texts of dayText().
 */
#include "app/ui/pickers/pickers.h"

#include "app/ui/pickers/calendar.h"

Task<std::optional<QTime>> showTimePickerDialog(Navigator& navigator, QTime initial, QString helpText) {
    // An invalid initial time reaches the dialog as -1 for both hour and minute.
    const QVariantMap arguments{
        {"hour", initial.hour()}, {"minute", initial.minute()}, {"helpText", helpText}};
    const QVariant answer = co_await navigator.open(QStringLiteral("TimePickerDialog"), arguments);
    if (!answer.isValid())
        co_return std::nullopt;
    // Expects hour and minute without padding, such as "9:5". A text that does not parse gives an
    // invalid QTime inside the optional, not std::nullopt.
    co_return QTime::fromString(answer.toString(), QStringLiteral("H:m"));
}

Task<std::optional<QDate>> showDatePickerDialog(Navigator& navigator, QDate initial, DayLimits limits,
                                                QString helpText) {
    // Invalid days turn into empty texts here, which is how a missing limit reaches the dialog.
    const QVariantMap arguments{{"first", dayText(initial)},
                                {"earliest", dayText(limits.earliest)},
                                {"latest", dayText(limits.latest)},
                                {"helpText", helpText}};
    const QVariant answer = co_await navigator.open(QStringLiteral("DatePickerDialog"), arguments);
    if (!answer.isValid())
        co_return std::nullopt;
    co_return dayFromText(answer.toString());
}

Task<std::optional<DayRange>> showDateRangePickerDialog(Navigator& navigator, DayRange initial,
                                                        DayLimits limits, QString helpText) {
    const QVariantMap arguments{{"first", dayText(initial.first)},
                                {"last", dayText(initial.last)},
                                {"earliest", dayText(limits.earliest)},
                                {"latest", dayText(limits.latest)},
                                {"helpText", helpText}};
    const QVariant answer = co_await navigator.open(QStringLiteral("DateRangePickerDialog"), arguments);
    const QStringList days = answer.toStringList();
    // A dismissed dialog gives an invalid answer and thus an empty list, so this one test covers
    // it along with a list of the wrong length.
    if (days.size() != 2)
        co_return std::nullopt;
    // The days are taken in the order given; nothing here checks that the first is not after the
    // last.
    co_return DayRange{dayFromText(days[0]), dayFromText(days[1])};
}

Task<std::optional<QString>> pickFile(Navigator& navigator, QString title, QStringList nameFilters,
                                       QString folder) {
    const QVariantMap arguments{
        {"title", title}, {"nameFilters", nameFilters}, {"folder", QUrl::fromLocalFile(folder)}};
    const QVariant answer = co_await navigator.open(QStringLiteral("FilePickerDialog"), arguments);
    const QUrl file = answer.toUrl();
    // An invalid answer converts to an empty URL, which is not a local file, so dismissal ends
    // here too, as does a URL with another scheme than file.
    if (!file.isLocalFile())
        co_return std::nullopt;
    co_return file.toLocalFile();
}
