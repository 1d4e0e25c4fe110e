#pragma once

#include "platform/voice/voice_media_engine.h"

#include <QCoreApplication>
#include <QThread>

/// Opening a sound device, or closing one, may take a while, so everything that does it runs on this thread,
/// one thing after the other.
class EngineThread {
public:
    EngineThread();
    /// Ends after what it was given has run; gives up on a sound system that hangs.
    ~EngineThread();
    void run(std::function<void()> work);

private:
    QThread* thread_;
    QObject* worker_;
};

void runOnUiThread(std::function<void()> work);

/// Carries the answer to a question from thread to thread and gives it on the UI thread. When the last copy
/// goes without one, it says that the connection was closed. Only the first answer counts.
template <class... Value> class Reply {
public:
    explicit Reply(VoiceAnswer<Value...> answer)
        : box_(std::make_shared<Box>(std::move(answer))) {}

    void fail(const QString& error) const {
        box_->give([error](const VoiceAnswer<Value...>& answer) { answer(error, Value()...); });
    }
    /// The function runs on the UI thread and makes the answer there.
    void give(std::function<void(const VoiceAnswer<Value...>&)> function) const {
        box_->give(std::move(function));
    }

private:
    struct Box {
        explicit Box(VoiceAnswer<Value...> answer)
            : answer_(std::make_shared<VoiceAnswer<Value...>>(std::move(answer))) {}
        ~Box() {
            give([](const VoiceAnswer<Value...>& answer) {
                answer(QStringLiteral("连接已关闭"), Value()...);
            });
        }
        Q_DISABLE_COPY_MOVE(Box)

        void give(std::function<void(const VoiceAnswer<Value...>&)> function) {
            // What the answer holds belongs to the UI thread, so it is taken out and released there.
            runOnUiThread([answer = answer_, function = std::move(function)] {
                if (const auto taken = std::exchange(*answer, {}))
                    function(taken);
            });
        }

        std::shared_ptr<VoiceAnswer<Value...>> answer_;
    };
    std::shared_ptr<Box> box_;
};

/// Events of an object on the UI thread that may be gone when they arrive.
template <class Events> class EventTarget {
public:
    explicit EventTarget(Events events)
        : events_(std::make_shared<Events>(std::move(events))) {}

    /// On the UI thread. Nothing is told from now on.
    void close() { *events_ = {}; }
    template <class... Arguments, class... Given>
    void tell(std::function<void(Arguments...)> Events::*event, Given... given) const {
        runOnUiThread([events = events_, event, given...] {
            // A copy: what it does may close this.
            if (const auto handler = (*events).*event)
                handler(given...);
        });
    }

private:
    std::shared_ptr<Events> events_;
};
