/*
 * Keeps the sound of a call on the right device. watchAudioOutput registers the service and starts
 * a first sync; later ones follow the host's message or a call of refreshAudioOutputs. A sync
 * lists the engine's devices, lets pickOutputDevice choose, and selects the result if it differs
 * from the one in use.
 */
#include "app/voice_chat/voice_call_service.h"

#include "app/voice_chat/media_answer.h"
#include "platform/text/log.h"

/// The loudspeakers of the call: the ones that the user chose, else those of the system.

namespace {

/// The id of the first one of which that is true.
template <class Value>
std::optional<QString> findOutput(const QList<AudioOutputDevice>& outputs, Value AudioOutputDevice::*field,
                                  const Value& wanted) {
    for (const AudioOutputDevice& device : outputs)
        if (device.*field == wanted)
            return device.deviceId;
    return {};
}

} // namespace

Task<> VoiceCallService::watchAudioOutput() {
    // The registration is shared through devices_, and the last service to register holds it: the
    // syncs of an earlier one then return at once.
    devices_.registeredService = this;
    host_ = std::make_unique<HostChannel>(QStringLiteral("kivora/audio_output"));
    connect(host_.get(), &HostChannel::called, this, &VoiceCallService::onHostAudioCall);
    return refreshAudioOutputs();
}

void VoiceCallService::onHostAudioCall(const QString& method) {
    if (method == QStringLiteral("defaultOutputChanged"))
        refreshAudioOutputs();
}

Task<> VoiceCallService::refreshAudioOutputs() {
    // Each sync waits for the one before it, so two never work on audioOutputs_ and
    // currentOutputId_ at the same time.
    const Task<> earlier = lastSync_;
    lastSync_ = syncAfter(earlier);
    return lastSync_;
}

Task<> VoiceCallService::syncAfter(Task<> earlier) {
    co_await earlier;
    co_await syncAudioOutput();
}

Task<> VoiceCallService::syncAudioOutput() {
    if (!localStream_ || devices_.registeredService != this)
        co_return;
    // Compared after each wait: if call_ has changed, this sync belongs to an earlier call and
    // must not touch the stream or the fields any more.
    const int call = call_;
    try {
        Completer<QList<AudioOutputDevice>> listed;
        localStream_->listOutputs(answerTo(listed));
        QList<AudioOutputDevice> outputs = co_await listed.task();
        if (call != call_)
            co_return;
        erase_if(outputs, [](const AudioOutputDevice& device) {
            return device.kind != QStringLiteral("audiooutput");
        });
        audioOutputs_ = std::move(outputs);
        const std::optional<QString> id = co_await pickOutputDevice();
        if (call != call_)
            co_return;
        // No id leaves the output alone. currentOutputId_ is set only after the engine has agreed,
        // so the next sync tries a failed selection again.
        if (id && id != currentOutputId_) {
            Completer<> selected;
            localStream_->selectOutput(*id, answerTo(selected));
            co_await selected.task();
            if (call != call_)
                co_return;
            currentOutputId_ = id;
            logLine(QStringLiteral("VoiceCall: audio output -> ") + *id);
        }
    } catch (const std::exception& error) {
        if (call != call_)
            co_return;
        logLine(QStringLiteral("VoiceCall: audio output sync failed: ") + errorText(error));
    }
    emit changed();
}

Task<std::optional<QString>> VoiceCallService::pickOutputDevice() {
    // A preferred device that is not listed is passed over but not forgotten; a later sync takes
    // it once it is back.
    if (devices_.preferredAudioOutputId)
        if (const auto preferred =
                findOutput(audioOutputs_, &AudioOutputDevice::deviceId, *devices_.preferredAudioOutputId))
            co_return preferred;
    try {
        const Json standard = co_await host_->invoke(QStringLiteral("getDefaultOutput"));
        // The host's ids may differ from the engine's, so the name is the second try: {0.1} with
        // the name 耳机 finds the device labelled 耳机.
        if (const auto same = findOutput(audioOutputs_, &AudioOutputDevice::deviceId, textAt(standard, "id")))
            co_return same;
        co_return findOutput(audioOutputs_, &AudioOutputDevice::label, textAt(standard, "name"));
    } catch (const HostMethodMissing&) {
        // Where the host does not know, the media engine does.
        co_return findOutput(audioOutputs_, &AudioOutputDevice::isDefault, true);
    }
}

void VoiceCallService::detachAudioOutput() {
    // If another service has registered since, clearing the registration here would stop that
    // one's syncs.
    if (devices_.registeredService != this)
        return;
    devices_.registeredService = nullptr;
    host_.reset();
    audioOutputs_.clear();
    currentOutputId_.reset();
}
