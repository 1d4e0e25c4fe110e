#include "app/core/quiet_moments.h"

#include <QGuiApplication>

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
        if (navigator_.top())
            co_await nextSignal(&navigator_, &Navigator::topChanged);
        else if (!openMenus_.isEmpty())
            co_await nextSignal(this, &QuietMoments::lastMenuClosed);
        else if (restLeft() > 0ms)
            co_await handsRest();
        else
            co_return session == api_.session();
    }
}

Task<> QuietMoments::handsRest() {
    while (restLeft() > 0ms)
        co_await clock_.wait(restLeft());
}

milliseconds QuietMoments::restLeft() const {
    // Who looks for a character among many presses keys that only the input method sees.
    const QObject* field = QGuiApplication::focusObject();
    if (field && !field->property("preeditText").toString().isEmpty())
        return restOfHands;
    return lastKey_ + restOfHands - clock_.elapsed();
}

void QuietMoments::menuOpened(QObject* menu) {
    openMenus_.insert(menu);
    // Its page may take it along.
    connect(menu, &QObject::destroyed, this, &QuietMoments::menuClosed, Qt::UniqueConnection);
}

void QuietMoments::menuClosed(QObject* menu) {
    if (openMenus_.remove(menu) && openMenus_.isEmpty())
        emit lastMenuClosed();
}

void QuietMoments::holdHandsBack() {
    uninvited_ = navigator_.top();
    if (!uninvited_)
        return;
    // Who wants no motion sees it at once.
    inViewSince_ = uninvited_->wasInView() ? std::optional(clock_.elapsed()) : std::nullopt;
    connect(uninvited_, &Route::cameIntoView, this, [this] { inViewSince_ = clock_.elapsed(); });
}

bool QuietMoments::isUnseen(milliseconds now) const {
    return uninvited_ && uninvited_ == navigator_.top() &&
           (!inViewSince_ || now - std::max(*inViewSince_, lastKey_) < timeToSee);
}

bool QuietMoments::eventFilter(QObject* receiver, QEvent* event) {
    const QEvent::Type type = event->type();
    // A window passes these on to its items; what an input method has composed goes to the item at once.
    const bool isForWindow = receiver->isWindowType();
    const bool isKey = type == QEvent::InputMethod || (type == QEvent::KeyPress && isForWindow);
    const bool isClick = isForWindow && (type == QEvent::MouseButtonPress ||
                                         type == QEvent::MouseButtonDblClick || type == QEvent::TouchBegin);
    if (!isKey && !isClick)
        return false;
    const milliseconds now = clock_.elapsed();
    const bool isHeldBack = isUnseen(now);
    // From then on it is like any other, in which people type as fast as they can.
    if (!isHeldBack)
        uninvited_.clear();
    // Whoever clicks about does not write, and may well be shown something.
    if (isKey)
        lastKey_ = now;
    return isHeldBack;
}
