/*
 * Prepares the state of a room's voice call for display and lets the user choose the loudspeakers.
 * A change of the service leads to update(), which rebuilds the member rows and then emits
 * changed(), so that QML reads the texts again. Each getter copes with a missing service by
 * showing an idle call.
 */
#include "app/voice_chat/voice_panel.h"

namespace {

const QString followSystem = QStringLiteral("跟随系统");

/// The stack lists the system's choice once more under this id.
QList<AudioOutputDevice> selectableOutputs(const VoiceCallService& service) {
    // The list is copied, so removing the duplicate leaves the service's own list as it is.
    QList<AudioOutputDevice> outputs = service.audioOutputs();
    erase_if(outputs,
             [](const AudioOutputDevice& device) { return device.deviceId == QStringLiteral("default"); });
    return outputs;
}

} // namespace

void VoicePanel::setVoice(RoomVoice* voice) {
    if (voice == voice_)
        return;
    // Without this, the former voice would go on triggering updates of a panel that shows another
    // one.
    if (voice_)
        voice_->disconnect(this);
    voice_ = voice;
    if (voice_)
        connect(voice_, &RoomVoice::serviceChanged, this, &VoicePanel::update);
    emit voiceChanged();
    update();
}

void VoicePanel::update() {
    std::vector<VoiceMemberRows::Row> rows;
    // Without a service the rows stay empty, which also clears what was shown before.
    if (service())
        for (const VoiceMember& member : service()->members())
            rows.push_back({member, service()->connectionState(member.id)});
    members_.set(std::move(rows));
    emit changed();
}

VoicePanel::State VoicePanel::state() const {
    switch (service() ? service()->status() : VoiceCallService::idle) {
    case VoiceCallService::requestingPermission:
    case VoiceCallService::joining:
        return Connecting;
    case VoiceCallService::joined:
        return InCall;
    case VoiceCallService::error:
        return Failed;
    case VoiceCallService::idle:
        break;
    }
    return Idle;
}

QString VoicePanel::headline() const {
    switch (state()) {
    case Connecting:
        return QStringLiteral("正在加入语音通话");
    case InCall:
        return isMuted() ? QStringLiteral("你已静音") : QStringLiteral("大家能听到你");
    case Failed:
        return QStringLiteral("语音通话出错了");
    case Idle:
        break;
    }
    return QStringLiteral("和房间里的人说说话");
}

QString VoicePanel::detail() const {
    const int others = members_.rowCount();
    switch (state()) {
    case Connecting:
        return QStringLiteral("正在打开麦克风并连接其他人");
    case InCall:
        return others == 0 ? QStringLiteral("还没有其他人加入")
                           : QStringLiteral("和 %1 人通话中").arg(others);
    case Failed: {
        // Failed can only come from a service with the status error, so there is one to ask here.
        const QString reason = service()->errorMessage();
        return reason.isEmpty() ? QStringLiteral("请稍后重试") : reason;
    }
    case Idle:
        break;
    }
    return others == 0 ? QStringLiteral("现在没有人在语音通话")
                       : QStringLiteral("%1 人正在语音通话").arg(others);
}

bool VoicePanel::canHangUp() const {
    // While connecting there may be no microphone yet, and after an error sent by the service it
    // may still be open; both cases need a way out.
    return state() == Connecting || (service() && service()->hasMicrophone());
}

QString VoicePanel::outputLabel() const {
    // An unset current id matches no device, and neither does one that has left the list; both end
    // at the system's label.
    if (service())
        for (const AudioOutputDevice& device : service()->audioOutputs())
            if (device.deviceId == service()->currentOutputId())
                return device.label;
    return followSystem;
}

Task<> VoicePanel::pickAudioOutput() {
    if (!service())
        co_return;
    co_await service()->refreshAudioOutputs();
    // The service can disappear during the wait, so it is looked up again.
    if (!service())
        co_return;
    auto& preferred = app<VoiceDevices>().preferredAudioOutputId;
    // In the sheet an empty id stands for following the system, which the preference stores as
    // nullopt. Choosing "a" stores "a"; choosing the first entry afterwards stores nullopt.
    const QString current = preferred.value_or(QString());
    QVariantList options{QVariantMap{{"id", QString()}, {"label", followSystem}}};
    for (const AudioOutputDevice& device : selectableOutputs(*service()))
        options.append(QVariantMap{{"id", device.deviceId}, {"label", device.label}});
    const QVariantMap arguments{{"options", options}, {"current", current}};
    const QVariant chosen = co_await app<Navigator>().open("AudioOutputSheet", arguments);
    // An invalid result carries no choice, unlike an empty id, which is a valid one.
    if (!chosen.isValid() || chosen.toString() == current)
        co_return;
    // Stored even if the call has ended meanwhile, since the preference belongs to the devices
    // that calls share.
    preferred = chosen.toString().isEmpty() ? std::nullopt : std::optional(chosen.toString());
    if (service())
        co_await service()->refreshAudioOutputs();
    emit changed();
}
