#pragma once

#include <QObject>
#include <QPointer>

#include <functional>
#include <memory>

/// Tells work that nobody wants it any more. A request that carries the token of a source ends with
/// Cancelled as soon as the source is told to cancel or is destroyed.
class CancelToken {
public:
    bool isCancelled() const { return !signal_; }
    /// Calls the action at that moment, at once if it has passed, unless its owner has gone by then.
    template <class Action> void whenCancelled(QObject* owner, Action action) const {
        if (isCancelled())
            action();
        else
            QObject::connect(signal_, &QObject::destroyed, owner, std::move(action));
    }

private:
    explicit CancelToken(QObject* signal)
        : signal_(signal) {}
    QPointer<QObject> signal_;

    friend class CancelSource;
};

/// The one who may cancel. Assigning a new source cancels what the old one stood for.
class CancelSource {
public:
    CancelToken token() const { return CancelToken(signal_.get()); }
    void cancel() { signal_.reset(); }

private:
    std::unique_ptr<QObject> signal_ = std::make_unique<QObject>();
};
