#include "platform/async/task.h"

#include <QCoreApplication>
#include <QThreadPool>

QString errorText(const std::exception& error) {
    if (const auto* failure = dynamic_cast<const Failure*>(&error))
        return failure->message();
    return QString::fromUtf8(error.what());
}

QString errorText(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        return errorText(known);
    } catch (...) {
        return QStringLiteral("unknown error");
    }
}

namespace {

std::function<void(std::exception_ptr)>& unobservedErrorHandler() {
    static std::function<void(std::exception_ptr)> handler;
    return handler;
}

bool isCancellation(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const Cancelled&) {
        return true;
    } catch (...) {
        return false;
    }
}

} // namespace

void setUnobservedErrorHandler(std::function<void(std::exception_ptr)> handler) {
    unobservedErrorHandler() = std::move(handler);
}

namespace async_detail {

void postToUiThread(std::function<void()> work) {
    if (auto* application = QCoreApplication::instance())
        QMetaObject::invokeMethod(application, std::move(work), Qt::QueuedConnection);
}

void runOnWorker(std::function<void()> work) { QThreadPool::globalInstance()->start(std::move(work)); }

void reportUnobserved(const std::exception_ptr& error) {
    if (isCancellation(error))
        return;
    if (const auto& handler = unobservedErrorHandler())
        handler(error);
    else
        qWarning().noquote() << "Unobserved error:" << errorText(error);
}

StateBase::~StateBase() {
    if (error_ && !observed_)
        reportUnobserved(error_);
}

void StateBase::wake(const std::shared_ptr<StateBase>& state) {
    while (!state->waiters_.empty()) {
        Waiter* waiter = state->waiters_.front();
        state->waiters_.erase(state->waiters_.begin());
        waiter->resume();
    }
}

void StateBase::wakeSoon(const std::shared_ptr<StateBase>& state) {
    if (!state->waiters_.empty())
        postToUiThread([state] { wake(state); });
}

void Binding::bind(QObject* object, std::coroutine_handle<> frame) {
    connection_ = QObject::connect(object, &QObject::destroyed, [this, frame] {
        if (running_)
            orphaned_ = true;
        else
            frame.destroy();
    });
}

} // namespace async_detail
