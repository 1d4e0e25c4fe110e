#define GST_USE_UNSTABLE_API
#include "platform/voice/gstreamer/peer_connection.h"

#include "platform/voice/gstreamer/ice_address.h"

#include <QNetworkInterface>
#include <gst/webrtc/webrtc.h>

#include <string>

namespace {

/// Another's voice waits this long for what is late on the way.
#define LATENCY_MS "100"

constexpr char branchDescription[] =
    "queue name=in leaky=downstream max-size-time=200000000 "
    "! application/x-rtp,media=audio,encoding-name=OPUS,payload=111,clock-rate=48000 "
    "! webrtcbin name=connection bundle-policy=max-bundle latency=" LATENCY_MS " "
    "rtpopusdepay name=received ! opusdec use-inband-fec=true plc=true ! audioconvert ! audioresample "
    "! capsfilter name=out caps=audio/x-raw,format=S16LE,rate=48000,channels=1";

/// "connecting" of an enumeration's property.
QString stateOf(GstElement* connection, const char* property) {
    GValue value = G_VALUE_INIT;
    g_object_get_property(G_OBJECT(connection), property, &value);
    const GEnumValue* known =
        g_enum_get_value(G_ENUM_CLASS(g_type_class_peek(G_VALUE_TYPE(&value))), g_value_get_enum(&value));
    const QString name = QString::fromUtf8(known ? known->value_nick : "unknown");
    g_value_unset(&value);
    return name;
}

/// Empty when the library did what it was asked for. Its answer may be null all the same.
QString errorOf(GstPromise* promise) {
    if (gst_promise_wait(promise) != GST_PROMISE_RESULT_REPLIED)
        return QStringLiteral("连接已关闭");
    GError* error = nullptr;
    const GstStructure* answer = gst_promise_get_reply(promise);
    if (!answer || !gst_structure_get(answer, "error", G_TYPE_ERROR, &error, nullptr))
        return {};
    const QString text = QString::fromUtf8(error->message);
    g_error_free(error);
    return text;
}

QString sdpText(const GstWebRTCSessionDescription* description) {
    const GstPointer<gchar> text(gst_sdp_message_as_text(description->sdp));
    return QString::fromUtf8(text.get());
}

/// The mixer drops what comes after its turn, and after a pause of its sender a voice may carry times that
/// are late for ever. So each piece follows the one before it, and the row begins anew where it is too late
/// for the mixer, or so early that a conversation would suffer.
GstPadProbeReturn keepInTime(GstPad* pad, GstPadProbeInfo* info, gpointer data) {
    auto& next = *static_cast<GstClockTimeDiff*>(data);
    const GstPointer<GstElement> mixer(gst_pad_get_parent_element(pad));
    const GstPointer<GstClock> clock(mixer ? gst_element_get_clock(mixer.get()) : nullptr);
    if (!clock)
        return GST_PAD_PROBE_OK;
    GstBuffer* buffer = gst_buffer_make_writable(GST_PAD_PROBE_INFO_BUFFER(info));
    constexpr GstClockTimeDiff millisecond = GST_MSECOND;
    const GstClockTimeDiff now = gst_clock_get_time(clock.get()) - gst_element_get_base_time(mixer.get());
    if (next < now - 90 * millisecond || next > now + 60 * millisecond) {
        next = now - 30 * millisecond;
        GST_BUFFER_FLAG_SET(buffer, GST_BUFFER_FLAG_DISCONT);
    }
    GST_BUFFER_PTS(buffer) = GstClockTime(std::max<GstClockTimeDiff>(next, 0));
    next += GST_BUFFER_DURATION(buffer);
    GST_PAD_PROBE_INFO_DATA(info) = buffer;
    return GST_PAD_PROBE_OK;
}

bool hasNetwork() {
    const QList<QNetworkInterface> interfaces = QNetworkInterface::allInterfaces();
    return std::any_of(interfaces.begin(), interfaces.end(), [](const QNetworkInterface& one) {
        return one.flags().testFlag(QNetworkInterface::IsRunning) &&
               !one.flags().testFlag(QNetworkInterface::IsLoopBack) && !one.addressEntries().isEmpty();
    });
}

/// Voices reach the mixer in time, whatever they went through before. Without this everybody would be heard
/// as late as all their decoders may ever be.
GstPadProbeReturn tellNoLatency(GstPad*, GstPadProbeInfo* info, gpointer) {
    GstQuery* query = GST_PAD_PROBE_INFO_QUERY(info);
    if (GST_QUERY_TYPE(query) != GST_QUERY_LATENCY)
        return GST_PAD_PROBE_OK;
    gst_query_set_latency(query, TRUE, 0, GST_CLOCK_TIME_NONE);
    return GST_PAD_PROBE_HANDLED;
}

/// What is said before anybody can hear it would pile up in front of the connection. The others would get its
/// beginning first and the rest a second later, and stay behind for as long.
GstPadProbeReturn waitForConnection(GstPad*, GstPadProbeInfo*, gpointer isConnected) {
    return **static_cast<std::shared_ptr<std::atomic_bool>*>(isConnected) ? GST_PAD_PROBE_REMOVE
                                                                          : GST_PAD_PROBE_DROP;
}

/// A decoder that mends what was lost never gets over a gap that is too short to be mended: its voice would
/// be gone until the end of the call.
GstPadProbeReturn dropTinyGap(GstPad*, GstPadProbeInfo* info, gpointer) {
    GstEvent* event = GST_PAD_PROBE_INFO_EVENT(info);
    if (GST_EVENT_TYPE(event) != GST_EVENT_GAP)
        return GST_PAD_PROBE_OK;
    GstClockTime duration = 0;
    gst_event_parse_gap(event, nullptr, &duration);
    return duration < 2500 * GST_USECOND ? GST_PAD_PROBE_DROP : GST_PAD_PROBE_OK;
}

} // namespace

PeerConnection::PeerConnection(EngineThread& thread, std::shared_ptr<CallPipeline> call,
                               EventTarget<VoicePeerEvents> events)
    : thread_(thread)
    , call_(std::move(call))
    , events_(std::move(events)) {}

void PeerConnection::open(const QList<IceServer>& servers) {
    branch_ = parseBin(branchDescription);
    static int number = 0;
    gst_object_set_name(GST_OBJECT(branch_.get()),
                        (CallPipeline::peerName + std::to_string(++number)).c_str());
    exposePad(branch_.get(), "in", "sink");
    exposePad(branch_.get(), "out", "src");
    connection_ = elementIn(branch_.get(), "connection");
    useServers(servers);
    listen();
    using Flag = std::shared_ptr<std::atomic_bool>;
    const GstPointer<GstPad> spoken(gst_element_get_static_pad(elementIn(branch_.get(), "in").get(), "sink"));
    gst_pad_add_probe(spoken.get(), GST_PAD_PROBE_TYPE_BUFFER, waitForConnection, new Flag(isConnected_),
                      [](gpointer flag) { delete static_cast<Flag*>(flag); });
    const GstPointer<GstPad> received(
        gst_element_get_static_pad(elementIn(branch_.get(), "received").get(), "src"));
    gst_pad_add_probe(received.get(), GST_PAD_PROBE_TYPE_EVENT_DOWNSTREAM, dropTinyGap, nullptr, nullptr);

    gst_bin_add(call_->bin(), branch_.get());
    const GstPointer<GstElement> mixer = call_->mixer();
    mixed_.reset(gst_element_request_pad_simple(mixer.get(), "sink_%u"));
    gst_pad_add_probe(mixed_.get(), GST_PAD_PROBE_TYPE_BUFFER, keepInTime, new GstClockTimeDiff(0),
                      [](gpointer next) { delete static_cast<GstClockTimeDiff*>(next); });
    gst_pad_add_probe(mixed_.get(), GST_PAD_PROBE_TYPE_QUERY_UPSTREAM, tellNoLatency, nullptr, nullptr);
    const GstPointer<GstPad> voice(gst_element_get_static_pad(branch_.get(), "src"));
    gst_pad_link(voice.get(), mixed_.get());
    attachBranch(call_->microphone().get(), branch_.get());
}

void PeerConnection::useServers(const QList<IceServer>& servers) {
    // Two clients on a machine without a network reach each other all the same.
    if (!hasNetwork()) {
        GstObject* agent = nullptr;
        gboolean isTaken = FALSE;
        g_object_get(connection_.get(), "ice-agent", &agent, nullptr);
        g_signal_emit_by_name(agent, "add-local-ip-address", "127.0.0.1", &isTaken);
        gst_object_unref(agent);
    }
    for (const IceServer& server : servers)
        for (const QString& url : server.urls) {
            gboolean isTaken = FALSE;
            if (const auto stun = stunAddress(url))
                g_object_set(connection_.get(), "stun-server", stun->constData(), nullptr);
            else if (const auto turn = turnAddress(url, server))
                g_signal_emit_by_name(connection_.get(), "add-turn-server", turn->constData(), &isTaken);
        }
}

void PeerConnection::listen() {
    GstElement* connection = connection_.get();
    onSignal<GstPad*>(connection, "pad-added",
                      [events = events_, received = std::shared_ptr<GstElement>(
                                             elementIn(branch_.get(), "received"))](GstPad* pad) {
                          const GstPointer<GstPad> in(gst_element_get_static_pad(received.get(), "sink"));
                          if (GST_PAD_IS_SRC(pad) && gst_pad_link(pad, in.get()) == GST_PAD_LINK_OK)
                              events.tell(&VoicePeerEvents::remoteAudio);
                      });
    onSignal<guint, gchar*>(connection, "on-ice-candidate",
                            [&thread = thread_, weak = weak_from_this()](guint line, gchar* candidate) {
                                thread.run([weak, line, text = QString::fromUtf8(candidate)] {
                                    if (const auto self = weak.lock())
                                        self->tellCandidate(line, text);
                                });
                            });
    const std::pair<const char*, std::function<void(const QString&)> VoicePeerEvents::*> states[] = {
        {"connection-state", &VoicePeerEvents::connectionState},
        {"ice-connection-state", &VoicePeerEvents::iceConnectionState},
        {"ice-gathering-state", &VoicePeerEvents::iceGatheringState}};
    for (const auto& [property, event] : states)
        onSignal<GParamSpec*>(
            connection, (QByteArray("notify::") + property).constData(),
            [events = events_, event = event, connection, isConnected = isConnected_](GParamSpec* changed) {
                const QString state = stateOf(connection, changed->name);
                if (event == &VoicePeerEvents::connectionState && state == u"connected")
                    *isConnected = true;
                events.tell(event, state);
            });
}

void PeerConnection::close() {
    if (!branch_)
        return;
    // The mixer lets go first, else the voice that waits in front of it would hold everything up.
    gst_element_release_request_pad(call_->mixer().get(), mixed_.get());
    detachBranch(call_->microphone().get(), branch_.get());
    mixed_.reset();
    connection_.reset();
    branch_.reset();
}

template <class Argument>
void PeerConnection::ask(const QByteArray& signal, Argument* argument, AnswerHandler handler) {
    struct Request {
        EngineThread& thread;
        std::weak_ptr<PeerConnection> self;
        AnswerHandler handler;
    };
    const auto answered = [](GstPromise* promise, gpointer data) {
        auto& request = *static_cast<Request*>(data);
        // The structure belongs to the promise, which the copied reference keeps.
        const std::shared_ptr<GstPromise> kept(gst_promise_ref(promise), gst_promise_unref);
        request.thread.run([weak = request.self, handler = std::move(request.handler), kept] {
            const auto self = weak.lock();
            if (!self || !self->connection_)
                return;
            const QString error = errorOf(kept.get());
            handler(*self, error, error.isEmpty() ? gst_promise_get_reply(kept.get()) : nullptr);
        });
    };
    GstPromise* promise =
        gst_promise_new_with_change_func(answered, new Request{thread_, weak_from_this(), std::move(handler)},
                                         [](gpointer data) { delete static_cast<Request*>(data); });
    g_signal_emit_by_name(connection_.get(), signal.constData(), argument, promise);
    gst_promise_unref(promise);
}

void PeerConnection::createDescription(const QByteArray& kind, Reply<QString> reply) {
    if (!connection_)
        return;
    const auto created = [kind, reply](PeerConnection& self, const QString& error,
                                       const GstStructure* answer) {
        if (!error.isEmpty())
            return reply.fail(error);
        GstWebRTCSessionDescription* description = nullptr;
        gst_structure_get(answer, kind.constData(), GST_TYPE_WEBRTC_SESSION_DESCRIPTION, &description,
                          nullptr);
        const QString sdp = sdpText(description);
        self.localMediaIds_ = mediaIds(sdp);
        const auto taken = [reply, sdp](PeerConnection&, const QString& error, const GstStructure*) {
            reply.give([error, sdp](const VoiceAnswer<QString>& answer) { answer(error, sdp); });
        };
        self.ask("set-local-description", description, taken);
        gst_webrtc_session_description_free(description);
    };
    ask<GstStructure>("create-" + kind, nullptr, created);
}

void PeerConnection::setRemoteDescription(const QString& type, const QString& sdp, Reply<> reply) {
    if (!connection_)
        return;
    GstSDPMessage* message = nullptr;
    if (gst_sdp_message_new_from_text(sdp.toUtf8().constData(), &message) != GST_SDP_OK)
        return reply.fail(QStringLiteral("the session description cannot be read"));
    remoteMediaIds_ = mediaIds(sdp);
    GstWebRTCSessionDescription* description = gst_webrtc_session_description_new(
        type == QStringLiteral("offer") ? GST_WEBRTC_SDP_TYPE_OFFER : GST_WEBRTC_SDP_TYPE_ANSWER, message);
    const auto taken = [reply](PeerConnection&, const QString& error, const GstStructure*) {
        reply.give([error](const VoiceAnswer<>& answer) { answer(error); });
    };
    ask("set-remote-description", description, taken);
    gst_webrtc_session_description_free(description);
}

void PeerConnection::addIceCandidate(const IceCandidate& candidate) {
    if (!connection_)
        return;
    const qsizetype line = remoteMediaIds_.indexOf(candidate.sdpMid.value_or(QString()));
    g_signal_emit_by_name(connection_.get(), "add-ice-candidate",
                          guint(candidate.sdpMLineIndex.value_or(int(std::max<qsizetype>(line, 0)))),
                          candidate.candidate.toUtf8().constData());
}

void PeerConnection::tellCandidate(unsigned line, const QString& text) {
    const QString id = localMediaIds_.value(qsizetype(line));
    events_.tell(&VoicePeerEvents::localCandidate,
                 IceCandidate{text, id.isNull() ? std::nullopt : std::optional(id), int(line)});
}
