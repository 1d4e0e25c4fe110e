#include "platform/voice/gstreamer/call_pipeline.h"

#include <QDebug>

#include <stdexcept>
#include <vector>

namespace {

/// The echo canceller takes nothing else.
#define SOUND "audio/x-raw,format=S16LE,rate=48000,channels=1"

/// "probe%1" is the name by which the echo canceller finds what the loudspeakers play. The silence keeps them
/// running while nobody else is there. The mixer waits a little for the voices: what comes after its turn is
/// not heard.
constexpr char description[] =
    "audiotestsrc wave=silence is-live=true ! " SOUND " ! audiomixer name=mixer latency=100000000 ! " SOUND
    " ! webrtcechoprobe name=probe%1 ! tee name=heard allow-not-linked=true "
    "autoaudiosrc name=device ! audioconvert ! audioresample ! " SOUND " ! webrtcdsp probe=probe%1 "
    "! volume name=volume ! opusenc audio-type=voice bitrate=32000 inband-fec=true packet-loss-percentage=10 "
    "! rtpopuspay pt=111 ! tee name=microphone allow-not-linked=true";

const QString lostDevice = QStringLiteral("麦克风或扬声器无法使用");

/// The whole process knows the probes by their names, and an older call may still be closing.
QByteArray newProbeNumber() {
    static int number = 0;
    return QByteArray::number(++number);
}

/// Where the automatic choice finds no device it puts a silent one whose name tells.
bool isPretended(GstElement* automatic) {
    const GList* child = GST_BIN_CHILDREN(automatic);
    return !child || g_str_has_prefix(GST_OBJECT_NAME(child->data), "fake-");
}

QString deviceId(GstDevice* device) {
    gchar* id = nullptr;
    if (g_object_class_find_property(G_OBJECT_GET_CLASS(device), "internal-name"))
        g_object_get(device, "internal-name", &id, nullptr);
    const GstPointer<gchar> name(id ? id : gst_device_get_display_name(device));
    return QString::fromUtf8(name.get());
}

AudioOutputDevice describe(GstDevice* device) {
    gboolean isDefault = FALSE;
    if (GstStructure* properties = gst_device_get_properties(device)) {
        gst_structure_get_boolean(properties, "is-default", &isDefault);
        gst_structure_free(properties);
    }
    const GstPointer<gchar> label(gst_device_get_display_name(device));
    return {deviceId(device), QStringLiteral("audiooutput"), QString::fromUtf8(label.get()), bool(isDefault)};
}

std::vector<GstPointer<GstDevice>> devicesOf(GstDeviceMonitor* monitor) {
    std::vector<GstPointer<GstDevice>> devices;
    GList* list = monitor ? gst_device_monitor_get_devices(monitor) : nullptr;
    for (GList* entry = list; entry; entry = entry->next)
        devices.emplace_back(GST_DEVICE(entry->data));
    g_list_free(list);
    return devices;
}

bool isOfPeer(GstObject* object) {
    for (; object; object = GST_OBJECT_PARENT(object))
        if (g_str_has_prefix(GST_OBJECT_NAME(object), CallPipeline::peerName.c_str()))
            return true;
    return false;
}

} // namespace

CallPipeline::CallPipeline(EngineThread& thread, EventTarget<VoiceStreamEvents> events, Reply<> opened)
    : thread_(thread)
    , events_(std::move(events))
    , opened_(std::move(opened)) {
    try {
        open();
    } catch (const std::exception& error) {
        opened_.fail(QString::fromUtf8(error.what()));
        close();
    }
}

void CallPipeline::open() {
    GError* error = nullptr;
    GstElement* parsed =
        gst_parse_launch_full(QByteArray(description).replace("%1", newProbeNumber()).constData(), nullptr,
                              GST_PARSE_FLAG_FATAL_ERRORS, &error);
    if (!parsed) {
        const std::string text = error->message;
        g_error_free(error);
        throw std::runtime_error(text);
    }
    pipeline_.reset(GST_ELEMENT(gst_object_ref_sink(parsed)));
    // Not that of a sound device, which may be exchanged.
    const GstPointer<GstClock> clock(gst_system_clock_obtain());
    gst_pipeline_use_clock(GST_PIPELINE(pipeline_.get()), clock.get());
    const GstPointer<GstBus> bus(gst_element_get_bus(pipeline_.get()));
    gst_bus_set_sync_handler(bus.get(), &CallPipeline::onMessage, this, nullptr);

    g_signal_connect(elementIn(pipeline_.get(), "device").get(), "deep-notify::current-device",
                     G_CALLBACK(&CallPipeline::onMicrophoneChanged), this);

    const GstPointer<GstPad> recorded(gst_element_get_static_pad(microphone().get(), "sink"));
    gst_pad_add_probe(
        recorded.get(), GST_PAD_PROBE_TYPE_BUFFER,
        [](GstPad*, GstPadProbeInfo*, gpointer self) {
            static_cast<CallPipeline*>(self)->opened_.give([](const VoiceAnswer<>& answer) { answer({}); });
            return GST_PAD_PROBE_REMOVE;
        },
        this, nullptr);

    playOn(makeElement("autoaudiosink"));
    const bool runs = gst_element_set_state(pipeline_.get(), GST_STATE_PLAYING) != GST_STATE_CHANGE_FAILURE;
    if (isPretended(elementIn(pipeline_.get(), "device").get()))
        throw std::runtime_error("没有找到麦克风");
    if (!runs)
        throw std::runtime_error("无法打开麦克风");
    watchOutputs();
}

void CallPipeline::close() {
    if (monitor_)
        gst_device_monitor_stop(monitor_.get());
    monitor_.reset();
    if (pipeline_)
        gst_element_set_state(pipeline_.get(), GST_STATE_NULL);
}

void CallPipeline::setMicrophoneEnabled(bool isEnabled) {
    g_object_set(elementIn(pipeline_.get(), "volume").get(), "mute", gboolean(!isEnabled), nullptr);
}

void CallPipeline::watchOutputs() {
    monitor_.reset(gst_device_monitor_new());
    gst_device_monitor_add_filter(monitor_.get(), "Audio/Sink", nullptr);
    const GstPointer<GstBus> bus(gst_device_monitor_get_bus(monitor_.get()));
    gst_bus_set_sync_handler(bus.get(), &CallPipeline::onDeviceMessage, this, nullptr);
    gst_device_monitor_start(monitor_.get());
}

QList<AudioOutputDevice> CallPipeline::outputs() const {
    QList<AudioOutputDevice> outputs;
    for (const auto& device : devicesOf(monitor_.get()))
        outputs.append(describe(device.get()));
    return outputs;
}

void CallPipeline::selectOutput(const QString& id) {
    for (const auto& device : devicesOf(monitor_.get()))
        if (deviceId(device.get()) == id)
            return playOn(GstPointer<GstElement>(
                GST_ELEMENT(gst_object_ref_sink(gst_device_create_element(device.get(), nullptr)))));
    throw std::runtime_error("没有这个声音输出设备");
}

void CallPipeline::playOn(GstPointer<GstElement> device) {
    // Its usual stock of 200 ms is too much for a conversation.
    if (g_object_class_find_property(G_OBJECT_GET_CLASS(device.get()), "buffer-time"))
        g_object_set(device.get(), "buffer-time", gint64(60000), nullptr);
    GstPointer<GstElement> speakers = parseBin("queue name=in ! audioconvert ! audioresample name=converted");
    gst_bin_add(GST_BIN(speakers.get()), device.get());
    gst_element_link(elementIn(speakers.get(), "converted").get(), device.get());
    exposePad(speakers.get(), "in", "sink");

    const GstPointer<GstElement> heard = elementIn(pipeline_.get(), "heard");
    attachBranch(heard.get(), speakers.get());
    if (speakers_)
        detachBranch(heard.get(), speakers_.get());
    speakers_ = std::move(speakers);
}

/// Once the only microphone is unplugged, the sound service records what the loudspeakers play, and the
/// others would hear the film once more. Whoever has chosen that from the start keeps it.
void CallPipeline::onMicrophoneChanged(GstElement*, GstObject* source, GParamSpec*, gpointer self) {
    auto& call = *static_cast<CallPipeline*>(self);
    gchar* text = nullptr;
    g_object_get(source, "current-device", &text, nullptr);
    const GstPointer<gchar> name(text);
    if (!name)
        return;
    const bool isMicrophone = !g_str_has_suffix(name.get(), ".monitor");
    if (call.hasMicrophone_.exchange(isMicrophone) && !isMicrophone)
        call.events_.tell(&VoiceStreamEvents::failed, lostDevice);
}

GstBusSyncReply CallPipeline::onMessage(GstBus*, GstMessage* message, gpointer self) {
    auto& call = *static_cast<CallPipeline*>(self);
    if (GST_MESSAGE_TYPE(message) == GST_MESSAGE_ERROR) {
        GError* error = nullptr;
        gst_message_parse_error(message, &error, nullptr);
        qWarning().noquote() << "VoiceCall:" << GST_MESSAGE_SRC_NAME(message) << error->message;
        g_error_free(error);
        if (!isOfPeer(GST_MESSAGE_SRC(message))) {
            call.opened_.fail(lostDevice);
            call.events_.tell(&VoiceStreamEvents::failed, lostDevice);
        }
    } else if (GST_MESSAGE_TYPE(message) == GST_MESSAGE_LATENCY) {
        call.thread_.run([pipeline = std::shared_ptr<GstElement>(
                              GST_ELEMENT(gst_object_ref(call.pipeline_.get())), GstRelease())] {
            gst_bin_recalculate_latency(GST_BIN(pipeline.get()));
        });
    }
    gst_message_unref(message);
    return GST_BUS_DROP;
}

GstBusSyncReply CallPipeline::onDeviceMessage(GstBus*, GstMessage* message, gpointer self) {
    const auto type = GST_MESSAGE_TYPE(message);
    if (type == GST_MESSAGE_DEVICE_ADDED || type == GST_MESSAGE_DEVICE_REMOVED ||
        type == GST_MESSAGE_DEVICE_CHANGED)
        static_cast<CallPipeline*>(self)->events_.tell(&VoiceStreamEvents::outputsChanged);
    gst_message_unref(message);
    return GST_BUS_DROP;
}
