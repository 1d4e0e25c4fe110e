#include "app/room/session/festival_greeting.h"

namespace {
const QString shownKey = QStringLiteral("valentine_day_greeting_shown_2025");
}

FestivalGreeting::FestivalGreeting(AppContext& context)
    : preferences_(context.get<Preferences>())
    , navigator_(context.get<Navigator>())
    , timer_(context.get<Clock>(), [this] {
        navigator_.show(QStringLiteral("FestivalGreetingDialog"));
        preferences_.set(shownKey, true);
    }) {
    if (context.get<Clock>().now().date() != QDate(2025, 8, 29))
        preferences_.remove(shownKey);
    else if (!preferences_.boolean(shownKey).value_or(false))
        timer_.once(1500ms);
}
