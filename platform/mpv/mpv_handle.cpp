/*
 * Wraps one libmpv player and turns its asynchronous interface into tasks, callbacks and signals.
 * A request that awaits an answer gets an id, under which the answer is kept in replies_;
 * observers are kept in the same way. mpv's wakeup queues drain(), which takes events until none
 * is left, and handle() passes each on to its answer, observer or signal. Options have to be set
 * before mpv_initialize(). The player is shared, so it may outlive this object and ends with its
 * last owner.
 */
#include "platform/mpv/mpv_handle.h"

#include "platform/machine/machine.h"
#include "platform/mpv/mpv_library.h"
#include "platform/mpv/mpv_value.h"

#include <mpv/client.h>

#include <QThreadPool>

MpvError::MpvError(int code, const QString& about)
    : Failure(QStringLiteral("%1: %2").arg(about, QString::fromUtf8(mpv_error_string(code))))
    , code_(code) {}

namespace {

void endPlayer(mpv_handle* mpv) {
    // A shared_ptr with its own deleter calls it for a null pointer too, as when no player could
    // be created.
    if (!mpv)
        return;
    // Ending waits for connections and the sound device, and the last owner may be a thread that draws.
    QThreadPool::globalInstance()->start([mpv] {
        mpv_terminate_destroy(mpv);
        // Its films lay in small pieces between others, and the heap would keep them: 230 MB after a long one.
        returnFreeMemory();
    });
}

// The function holds its own copy of the Completer, so it can answer long after the call that made
// it has returned. Codes below 0 are mpv's errors.
auto completing(const Completer<QVariant>& reply, const QString& about) {
    return [reply, about](int error, const QVariant& result) {
        if (error < 0)
            reply.fail(MpvError(error, about));
        else
            reply.complete(result);
    };
}

} // namespace

MpvHandle::MpvHandle(const Options& options, QObject* parent)
    : QObject(parent)
    , mpv_(isMpvInstalled() ? mpv_create() : nullptr, endPlayer) {
    if (!mpv_)
        throw Failure(QStringLiteral("播放器无法启动"));
    // Once the first of several players is gone, its decoders would print whole addresses by themselves.
    silenceDecoders();
    for (const auto& [name, value] : options) {
        const int result = mpv_set_option_string(mpv_.get(), name.constData(), value.constData());
        if (result < 0 && result != MPV_ERROR_OPTION_NOT_FOUND)
            throw MpvError(result, QString::fromUtf8(name));
    }
    // When the constructor throws, ~MpvHandle() does not run, but mpv_ is complete by now and
    // still ends the player.
    if (const int result = mpv_initialize(mpv_.get()); result < 0)
        throw MpvError(result, QStringLiteral("播放器无法启动"));
    mpv_request_log_messages(mpv_.get(), "error");
    mpv_set_wakeup_callback(mpv_.get(), wakeUp, this);
    for (const char* property : {"osd-dimensions", "video-params", "sid", "secondary-sid"})
        observe(property, [this, property](const QVariant& value) {
            pictureProperties_[property] = value;
            emit picturePlaceChanged();
        });
}

MpvHandle::~MpvHandle() {
    // First of all, so that mpv's threads no longer reach an object that is going away. Qt drops a
    // drain() that is still queued for it.
    mpv_set_wakeup_callback(mpv_.get(), nullptr, nullptr);
    // A video item may keep the player for a moment; it must be silent by then.
    const char* quit[] = {"quit", nullptr};
    mpv_command_async(mpv_.get(), 0, quit);
}

// mpv calls this on threads of its own and forbids calls to its functions from here, so the work
// is only queued. Three wakeups before drain() runs queue it once.
void MpvHandle::wakeUp(void* self) {
    auto* handle = static_cast<MpvHandle*>(self);
    if (!handle->drainQueued_.exchange(true))
        QMetaObject::invokeMethod(handle, &MpvHandle::drain, Qt::QueuedConnection);
}

void MpvHandle::observe(const QByteArray& property, std::function<void(QVariant)> changed) {
    const quint64 id = ++lastId_;
    observers_[id] = std::move(changed);
    mpv_observe_property(mpv_.get(), id, property.constData(), MPV_FORMAT_NODE);
}

// The ids begin at 1 and are shared with the observers. 0 stays free for requests whose answer
// nobody awaits, such as "quit".
quint64 MpvHandle::expect(Answer answer) {
    replies_.emplace(++lastId_, std::move(answer));
    return lastId_;
}

Task<> MpvHandle::setProperty(QByteArray name, QVariant value) {
    Completer<QVariant> reply;
    {
        // mpv copies the value during the call, so the node may go before the coroutine begins to
        // wait.
        const MpvNode node(value);
        mpv_set_property_async(mpv_.get(), expect(completing(reply, QString::fromUtf8(name))),
                               name.constData(), MPV_FORMAT_NODE, node.get());
    }
    co_await reply.task();
}

Task<QVariant> MpvHandle::property(QByteArray name) {
    Completer<QVariant> reply;
    mpv_get_property_async(mpv_.get(), expect(completing(reply, QString::fromUtf8(name))), name.constData(),
                           MPV_FORMAT_NODE);
    return reply.task();
}

Task<QVariant> MpvHandle::command(QVariantList arguments) {
    Completer<QVariant> reply;
    send(arguments, completing(reply, arguments.value(0).toString()));
    return reply.task();
}

void MpvHandle::command(const QVariantList& arguments, std::function<void(const QVariant&)> answered) {
    // Called straight from answer(), with no task in between; that is why it runs before the next
    // event is taken.
    send(arguments, [answered = std::move(answered)](int, const QVariant& result) { answered(result); });
}

void MpvHandle::send(const QVariantList& arguments, const Answer& answer) {
    const MpvNode node(arguments);
    const quint64 id = expect(answer);
    // A command refused at once gets no reply event, so it is answered here, still within the
    // call. The map held a copy, so `answer` outlives the erase.
    if (const int result = mpv_command_node_async(mpv_.get(), id, node.get()); result < 0) {
        replies_.erase(id);
        answer(result, {});
    }
}

void MpvHandle::setSurface(Surface surface) {
    if (std::exchange(surface_, surface) != surface)
        emit surfaceChanged();
}

PicturePlace MpvHandle::picturePlace() const {
    const QVariantMap drawn = pictureProperties_["osd-dimensions"].toMap();
    if (!pictureProperties_["video-params"].isValid() || pictureProperties_["sid"].toInt() ||
        pictureProperties_["secondary-sid"].toInt())
        return {};
    const auto pixels = [&](const char* name) { return drawn[name].toInt(); };
    // The margins shrink the whole: 1920 by 1080 with 140 above and below leaves a picture at
    // 0,140 of 1920 by 800.
    const QRect whole(0, 0, pixels("w"), pixels("h"));
    return {whole.size(), whole.adjusted(pixels("ml"), pixels("mt"), -pixels("mr"), -pixels("mb"))};
}

void MpvHandle::holdAt(const QByteArray& point) { mpv_hook_add(mpv_.get(), 0, point.constData(), 0); }

void MpvHandle::resume(quint64 number) { mpv_hook_continue(mpv_.get(), number); }

void MpvHandle::drain() {
    // Cleared before the events are taken, so a wakeup during the loop queues another drain().
    // Cleared afterwards, that wakeup could be lost.
    drainQueued_ = false;
    // A listener may destroy this object.
    const QPointer<MpvHandle> self(this);
    while (self) {
        // A timeout of 0 never waits. The event belongs to mpv and holds only until the next call,
        // so handle() has to convert whatever is to be kept.
        const mpv_event* event = mpv_wait_event(mpv_.get(), 0);
        if (event->event_id == MPV_EVENT_NONE)
            return;
        handle(*event);
    }
}

void MpvHandle::answer(const mpv_event& event) {
    // Taken out of the map before it is called, so the answer may send new requests or destroy
    // this object while it runs.
    const auto entry = replies_.extract(event.reply_userdata);
    if (!entry)
        return;
    QVariant result;
    if (event.error >= 0 && event.event_id == MPV_EVENT_COMMAND_REPLY)
        result = fromMpvNode(static_cast<mpv_event_command*>(event.data)->result);
    else if (event.error >= 0 && event.event_id == MPV_EVENT_GET_PROPERTY_REPLY)
        result = fromMpvNode(*static_cast<mpv_node*>(static_cast<mpv_event_property*>(event.data)->data));
    entry.mapped()(event.error, result);
}

// Nothing here touches the object after a signal or callback, since a listener may have destroyed
// it; drain() looks at its pointer before it goes on.
void MpvHandle::handle(const mpv_event& event) {
    switch (event.event_id) {
    case MPV_EVENT_COMMAND_REPLY:
    case MPV_EVENT_SET_PROPERTY_REPLY:
    case MPV_EVENT_GET_PROPERTY_REPLY:
        answer(event);
        break;
    case MPV_EVENT_PROPERTY_CHANGE: {
        const auto* property = static_cast<mpv_event_property*>(event.data);
        const auto observer = observers_.find(event.reply_userdata);
        if (observer != observers_.end())
            observer->second(property->format == MPV_FORMAT_NODE
                                 ? fromMpvNode(*static_cast<mpv_node*>(property->data))
                                 : QVariant());
        break;
    }
    case MPV_EVENT_START_FILE:
        emit fileStarted(static_cast<mpv_event_start_file*>(event.data)->playlist_entry_id);
        break;
    case MPV_EVENT_FILE_LOADED:
        emit fileLoaded();
        break;
    case MPV_EVENT_END_FILE: {
        // The error code counts only when the reason is an error; any other end is told as 0.
        const auto* end = static_cast<mpv_event_end_file*>(event.data);
        if (end->reason == MPV_END_FILE_REASON_REDIRECT)
            emit fileRedirected(end->playlist_entry_id, end->playlist_insert_id);
        else
            emit fileEnded(end->playlist_entry_id, end->reason == MPV_END_FILE_REASON_ERROR ? end->error : 0);
        break;
    }
    case MPV_EVENT_HOOK:
        emit held(static_cast<mpv_event_hook*>(event.data)->id);
        break;
    case MPV_EVENT_SEEK:
        emit seekStarted();
        break;
    case MPV_EVENT_PLAYBACK_RESTART:
        emit playbackRestarted();
        break;
    case MPV_EVENT_LOG_MESSAGE: {
        const auto* line = static_cast<mpv_event_log_message*>(event.data);
        emit message(QString::fromUtf8(line->prefix), QString::fromUtf8(line->level),
                     QString::fromUtf8(line->text).trimmed());
        break;
    }
    default:
        break;
    }
}
