#pragma once

#include "platform/async/failure.h"

#include <QObject>
#include <QPointer>

#ifndef Q_MOC_RUN
#include <concepts>
#include <coroutine>
#endif
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <variant>
#include <vector>

/// Asynchronous work on the UI thread.
///
/// A coroutine that returns Task<T> starts at once; its task can be awaited, by several if need be, or
/// dropped. A coroutine that is a member of a QObject (or takes a QObject& first) is bound to it: when
/// the object is gone the rest never runs, its locals are released, and whoever awaits it gets Cancelled.
/// The locals go while the object is being destroyed, so a guard must not touch the object's members:
/// use Finally, which looks first.
///
/// An error that nobody awaited goes to the handler of setUnobservedErrorHandler.
///
/// Arguments of coroutines are taken by value, and no capturing lambda is itself a coroutine.
template <class T = void> class Task;

/// Told of every error of a task that was dropped or whose awaiter is gone.
void setUnobservedErrorHandler(std::function<void(std::exception_ptr)> handler);

/// Runs what the system calls back. Its error becomes an unobserved one: past a callback there is nobody to
/// catch it, and it would end the program.
template <class Call> void guardCallback(Call&& call);

/// Runs its function when a scope ends, unless the object is gone by then.
class Finally {
public:
    Finally(QObject* owner, std::function<void()> action)
        : owner_(owner)
        , action_(std::move(action)) {}
    ~Finally() {
        if (owner_)
            action_();
    }
    Q_DISABLE_COPY_MOVE(Finally)

private:
    QPointer<QObject> owner_;
    std::function<void()> action_;
};

#ifndef Q_MOC_RUN
namespace async_detail {

void postToUiThread(std::function<void()> work);
void reportUnobserved(const std::exception_ptr& error);

template <class T> using Stored = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

/// A suspended coroutine that waits for a result. It lives in that coroutine's frame.
struct Waiter {
    virtual void resume() = 0;

protected:
    ~Waiter() = default;
};

/// What a task, its producer and its awaiters share.
class StateBase {
public:
    ~StateBase();

    bool done() const { return done_; }
    void fail(std::exception_ptr error) { error_ = std::move(error), done_ = true; }
    void rethrowIfFailed() {
        observed_ = true;
        if (error_)
            std::rethrow_exception(error_);
    }
    void ignoreError() { observed_ = true; }
    std::exception_ptr error() const { return error_; }

    void add(Waiter* waiter) { waiters_.push_back(waiter); }
    void remove(Waiter* waiter) { std::erase(waiters_, waiter); }
    /// Continues those who wait, one after the other; any of them may vanish meanwhile.
    static void wake(const std::shared_ptr<StateBase>& state);
    /// The same from the event loop, so that nobody is continued inside a stranger's call.
    static void wakeSoon(const std::shared_ptr<StateBase>& state);

protected:
    bool done_ = false;

private:
    bool observed_ = false;
    std::exception_ptr error_;
    std::vector<Waiter*> waiters_;
};

template <class T> class State : public StateBase {
public:
    template <class U> void succeed(U&& value) { value_.emplace(std::forward<U>(value)), done_ = true; }
    Stored<T>& value() { return *value_; }

private:
    std::optional<Stored<T>> value_;
};

/// The part of a coroutine's promise that knows the object it is bound to.
class Binding {
public:
    Binding() = default;
    ~Binding() { QObject::disconnect(connection_); }
    Q_DISABLE_COPY_MOVE(Binding)

    void bind(QObject* object, std::coroutine_handle<> frame);
    bool orphaned() const { return orphaned_; }
    void suspended() { running_ = false; }
    void resumed() { running_ = true; }

private:
    QMetaObject::Connection connection_;
    bool running_ = true;
    bool orphaned_ = false;
};

template <class T> class Awaiter final : Waiter {
public:
    Awaiter(std::shared_ptr<State<T>> state, Binding& binding)
        : state_(std::move(state))
        , binding_(binding) {}
    ~Awaiter() {
        if (waiting_)
            state_->remove(this);
    }
    Q_DISABLE_COPY_MOVE(Awaiter)

    bool await_ready() const { return state_->done() && !binding_.orphaned(); }
    void await_suspend(std::coroutine_handle<> frame) {
        if (binding_.orphaned()) {
            frame.destroy();
            return;
        }
        frame_ = frame;
        waiting_ = true;
        binding_.suspended();
        state_->add(this);
    }
    T await_resume() {
        state_->rethrowIfFailed();
        if constexpr (!std::is_void_v<T>) {
            if constexpr (std::copy_constructible<T>)
                if (state_.use_count() > 1)
                    return state_->value();
            return std::move(state_->value());
        }
    }

private:
    void resume() override {
        waiting_ = false;
        binding_.resumed();
        frame_.resume();
    }

    std::shared_ptr<State<T>> state_;
    Binding& binding_;
    std::coroutine_handle<> frame_;
    bool waiting_ = false;
};

template <class T> class PromiseBase {
public:
    PromiseBase() = default;
    ~PromiseBase() {
        if (state_->done())
            return;
        state_->fail(std::make_exception_ptr(Cancelled()));
        StateBase::wakeSoon(state_);
    }

    Task<T> get_return_object() { return Task<T>(state_); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    auto final_suspend() noexcept {
        struct End {
            std::shared_ptr<StateBase> state;
            bool await_ready() noexcept { return false; }
            void await_suspend(std::coroutine_handle<> frame) noexcept {
                const auto result = std::move(state);
                frame.destroy();
                StateBase::wake(result);
            }
            void await_resume() noexcept {}
        };
        return End{state_};
    }
    void unhandled_exception() { state_->fail(std::current_exception()); }

    template <class U> Awaiter<U> await_transform(Task<U>&& task) {
        return {std::move(task.state_), binding_};
    }
    template <class U> Awaiter<U> await_transform(const Task<U>& task) { return {task.state_, binding_}; }
    template <class U> Awaiter<U> await_transform(Task<U>& task) { return {task.state_, binding_}; }

protected:
    template <class Promise, class Self> void bindTo(Promise& promise, Self& self) {
        if constexpr (std::derived_from<std::remove_cvref_t<Self>, QObject>)
            binding_.bind(const_cast<std::remove_cvref_t<Self>*>(&self),
                          std::coroutine_handle<Promise>::from_promise(promise));
    }

    std::shared_ptr<State<T>> state_ = std::make_shared<State<T>>();
    Binding binding_;
};

template <class T> class Promise : public PromiseBase<T> {
public:
    Promise() = default;
    template <class Self, class... Rest> explicit Promise(Self& self, Rest&...) { this->bindTo(*this, self); }
    template <class U = T> void return_value(U&& value) { this->state_->succeed(std::forward<U>(value)); }
};

template <> class Promise<void> : public PromiseBase<void> {
public:
    Promise() = default;
    template <class Self, class... Rest> explicit Promise(Self& self, Rest&...) { this->bindTo(*this, self); }
    void return_void() { state_->succeed(std::monostate()); }
};

} // namespace async_detail

template <class Call> void guardCallback(Call&& call) {
    try {
        call();
    } catch (...) {
        async_detail::reportUnobserved(std::current_exception());
    }
}

template <class T> class Task {
public:
    using promise_type = async_detail::Promise<T>;

    /// True once the result or the error is there: awaiting it then goes on at once.
    bool isDone() const { return state_->done(); }
    /// The result of a task that is done, or its error thrown; for those who cannot await.
    T takeResult() {
        state_->rethrowIfFailed();
        if constexpr (!std::is_void_v<T>)
            return std::move(state_->value());
    }

private:
    explicit Task(std::shared_ptr<async_detail::State<T>> state)
        : state_(std::move(state)) {}

    std::shared_ptr<async_detail::State<T>> state_;

    template <class> friend class Task;
    template <class> friend class Completer;
    template <class> friend class async_detail::PromiseBase;
};

/// The other end of a task whose result comes from a callback: a signal, a reply, a person's answer.
/// Copies share the task. Only the first result counts. A completer that goes without one cancels.
template <class T = void> class Completer {
public:
    Completer()
        : end_(std::make_shared<End>()) {}

    Task<T> task() const { return Task<T>(end_->state); }
    bool isDone() const { return end_->state->done(); }

    template <class... Value> void complete(Value&&... value) const {
        if (isDone())
            return;
        if constexpr (std::is_void_v<T>)
            end_->state->succeed(std::monostate());
        else
            end_->state->succeed(T(std::forward<Value>(value)...));
        async_detail::StateBase::wakeSoon(end_->state);
    }
    void fail(std::exception_ptr error) const {
        if (isDone())
            return;
        end_->state->fail(std::move(error));
        async_detail::StateBase::wakeSoon(end_->state);
    }
    template <class Error>
    requires std::derived_from<Error, std::exception>
    void fail(Error error) const { fail(std::make_exception_ptr(std::move(error))); }
    void cancel() const { fail(Cancelled()); }

private:
    struct End {
        std::shared_ptr<async_detail::State<T>> state = std::make_shared<async_detail::State<T>>();
        ~End() {
            if (state->done())
                return;
            state->fail(std::make_exception_ptr(Cancelled()));
            async_detail::StateBase::wakeSoon(state);
        }
    };
    std::shared_ptr<End> end_;
};

/// A task that is done from the start.
template <class T> Task<std::decay_t<T>> readyTask(T value) { co_return value; }
inline Task<> readyTask() { co_return; }

/// Waits for one emission of a signal and gives its first argument, if it has one; Cancelled when the
/// sender goes first.
template <class Sender, class Class, class... Args>
auto nextSignal(Sender* sender, void (Class::*signal)(Args...)) {
    using First = std::decay_t<typename std::tuple_element<0, std::tuple<Args..., void*>>::type>;
    using Result = std::conditional_t<sizeof...(Args) == 0, void, First>;
    Completer<Result> completer;
    auto connection = std::make_shared<QMetaObject::Connection>();
    *connection = QObject::connect(sender, signal, sender, [completer, connection](Args... args) {
        QObject::disconnect(*connection);
        if constexpr (sizeof...(Args) == 0)
            completer.complete();
        else
            completer.complete(std::get<0>(std::forward_as_tuple(args...)));
    });
    return completer.task();
}

namespace async_detail {
void runOnWorker(std::function<void()> work);
template <class T> std::type_identity<T> resultOf(const Task<T>&);
} // namespace async_detail

/// Runs a function on a worker thread and gives its result on the UI thread. The function owns all it
/// touches.
template <class Work> auto inBackground(Work work) {
    using Result = std::invoke_result_t<Work>;
    Completer<Result> completer;
    // The completer is only touched on the UI thread, so the worker carries it in a box it never opens.
    auto box = std::make_shared<Completer<Result>>(completer);
    async_detail::runOnWorker([work = std::move(work), box = std::move(box)]() mutable {
        std::function<void()> deliver;
        try {
            if constexpr (std::is_void_v<Result>) {
                work();
                deliver = [box] { box->complete(); };
            } else {
                auto value = std::make_shared<Result>(work());
                deliver = [box, value] { box->complete(std::move(*value)); };
            }
        } catch (...) {
            deliver = [box, error = std::current_exception()] { box->fail(error); };
        }
        box.reset();
        async_detail::postToUiThread(std::move(deliver));
    });
    return completer.task();
}
#endif
