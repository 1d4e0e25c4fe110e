/*
 * Makes and drops the call service as the feature flag and the sign-in change, and passes the
 * page's buttons on to it. There is no service while voice is off, so the button methods check
 * service_ before they use it. What the service reports comes back through updateVoiceUiState,
 * which copies it into the bar state, while its failures become toasts.
 */
#include "app/voice_chat/room_voice.h"

void VoiceBarState::set(bool isInCall, bool isMuted) {
    // Equal values emit nothing, so the frequent changes of the service don't make the bar's
    // bindings run again.
    if (isInCall == isInCall_ && isMuted == isMuted_)
        return;
    isInCall_ = isInCall;
    isMuted_ = isMuted;
    emit changed();
}

RoomVoice::RoomVoice(AppContext& context, RoomChannel& channel, QObject* parent)
    : QObject(parent)
    , channel_(channel)
    , config_(context.get<AppConfigProvider>())
    , session_(context.get<AuthSession>())
    , clock_(context.get<Clock>())
    , notices_(context.get<Notices>())
    , devices_(context.get<VoiceDevices>()) {
    connect(&config_, &AppConfigProvider::changed, this, &RoomVoice::applyVoiceAvailability);
    connect(&session_, &AuthSession::changed, this, &RoomVoice::applyVoiceAvailability);
    applyVoiceAvailability();
}

void RoomVoice::applyVoiceAvailability() {
    const bool isWanted = isEnabled() && session_.isSignedIn() && session_.userId() != 0;
    if (isWanted && !service_) {
        createVoiceCallService();
    } else if (!isWanted && service_) {
        // Hanging up needs the service alive, so it comes before the reset. The bar is cleared by
        // hand afterwards, because no service is left to report.
        service_->hangUp();
        service_.reset();
        barState_.set(false, false);
    }
    emit isEnabledChanged();
    emit serviceChanged();
}

void RoomVoice::createVoiceCallService() {
    service_ = std::make_unique<VoiceCallService>(channel_, session_, clock_, devices_);
    connect(service_.get(), &VoiceCallService::changed, this, &RoomVoice::updateVoiceUiState);
    connect(service_.get(), &VoiceCallService::failed, &notices_,
            [&notices = notices_](const QString& message) {
                notices.showErrorToast(message.isEmpty() ? QStringLiteral("语音通话出错了") : message);
            });
}

void RoomVoice::updateVoiceUiState() {
    barState_.set(isInVoiceCall(), service_->isMuted());
    emit serviceChanged();
}

bool RoomVoice::isInVoiceCall() const {
    // After an error of the service the microphone may still be open, and then the button closes it.
    return service_ && (service_->status() == VoiceCallService::joining ||
                        service_->status() == VoiceCallService::joined || service_->hasMicrophone());
}

void RoomVoice::toggleCall() {
    // isInVoiceCall leaves out requestingPermission, so it is asked for here: a second press then
    // withdraws the request instead of joining again.
    if (isInVoiceCall() || (service_ && service_->status() == VoiceCallService::requestingPermission))
        hangUp();
    else
        joinCall();
}

void RoomVoice::joinCall(bool isMuted) {
    if (!isEnabled())
        notices_.showSnackBar(QStringLiteral("语音通话功能暂不可用"));
    else if (service_)
        service_->join(isMuted);
}

void RoomVoice::hangUp() {
    if (service_)
        service_->hangUp();
}

void RoomVoice::toggleMute() {
    if (service_)
        service_->toggleMute();
}

void RoomVoice::leaveSilently() {
    if (service_)
        service_->leaveCall(false);
}
