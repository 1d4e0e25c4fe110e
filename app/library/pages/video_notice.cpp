/*
 * Decides on opening whether the notice appears and may be closed, using a stored flag and the
 * stored time of its first showing.
 */
#include "app/library/pages/video_notice.h"

#include "platform/clock/clock.h"
#include "platform/preferences/preferences.h"

namespace {

const QString closedKey = QStringLiteral("disclaimer_closed");
const QString firstShownKey = QStringLiteral("disclaimer_first_show_time");

} // namespace

void VideoNotice::opened() {
    auto& preferences = app<Preferences>();
    if (preferences.boolean(closedKey).value_or(false))
        return;
    const qint64 now = app<Clock>().now().toMSecsSinceEpoch();
    const auto firstShown = preferences.integer(firstShownKey);
    if (!firstShown)
        preferences.set(firstShownKey, now);
    constexpr milliseconds threeDays = std::chrono::days(3);
    isShown_ = true;
    // Both sides are in milliseconds, three days being 259,200,000. On the first showing
    // firstShown is empty, so closing has to wait.
    isClosable_ = firstShown && now - *firstShown >= threeDays.count();
    emit changed();
}

void VideoNotice::dismiss() {
    app<Preferences>().set(closedKey, true);
    isShown_ = false;
    emit changed();
}
