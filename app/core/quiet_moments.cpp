#include "app/core/quiet_moments.h"

#include <QCoreApplication>

namespace {
constexpr milliseconds restOfHands = 5s;
constexpr milliseconds timeToSee = 500ms;
} // namespace

QuietMoments::QuietMoments(ApiClient& api, Clock& clock, Navigator& navigator)
    : api_(api)
    , clock_(clock)
    , navigator_(navigator)
    , lastKey_(clock.elapsed() - restOfHands) {
    QCoreApplication::instance()->installEventFilter(this);
}

Task<bool> QuietMoments::next() {
    const int session = api_.session();
    while (true) {
        const milliseconds rest = lastKey_ + restOfHands - clock_.elapsed();
        if (navigator_.top())
            co_await nextSignal(&navigator_, &Navigator::topChanged);
        else if (rest > 0ms)
            co_await clock_.wait(rest);
        else
            co_return session == api_.session();
    }
}

void QuietMoments::holdKeysBack() {
    uninvited_ = navigator_.top();
    inViewSince_.reset();
    connect(uninvited_, &Route::cameIntoView, this, [this] { inViewSince_ = clock_.elapsed(); });
}

bool QuietMoments::isUnseen(milliseconds now) const {
    return uninvited_ && uninvited_ == navigator_.top() &&
           (!inViewSince_ || now - std::max(*inViewSince_, lastKey_) < timeToSee);
}

bool QuietMoments::eventFilter(QObject* receiver, QEvent* event) {
    // A window passes its keys on to its items; what an input method has composed goes to the item at once.
    const bool isKey = event->type() == QEvent::KeyPress && receiver->isWindowType();
    if (!isKey && event->type() != QEvent::InputMethod)
        return false;
    const milliseconds now = clock_.elapsed();
    const bool isHeldBack = isUnseen(now);
    // From then on it is like any other, in which people type as fast as they can.
    if (!isHeldBack)
        uninvited_.clear();
    lastKey_ = now;
    return isHeldBack;
}
