#pragma once

#include "app/core/app_config_provider.h"
#include "app/core/notices.h"
#include "app/voice_chat/voice_call_service.h"

/// What the room's voice buttons show.
class VoiceBarState : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Given by RoomVoice")
    Q_PROPERTY(bool isInCall READ isInCall NOTIFY changed)
    Q_PROPERTY(bool isMuted READ isMuted NOTIFY changed)

public:
    using QObject::QObject;

    bool isInCall() const { return isInCall_; }
    bool isMuted() const { return isMuted_; }
    void set(bool isInCall, bool isMuted);

signals:
    void changed();

private:
    bool isInCall_ = false;
    bool isMuted_ = false;
};

/// Voice as a room page has it: there while the service offers "voice_call" to someone who is signed in. The
/// page owns one; leaving the page ends the call, and the channel's loss hangs up.
class RoomVoice : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by the room page")
    Q_PROPERTY(VoiceBarState* barState READ barState CONSTANT)
    Q_PROPERTY(bool isEnabled READ isEnabled NOTIFY isEnabledChanged)

public:
    RoomVoice(AppContext& context, RoomChannel& channel, QObject* parent = nullptr);

    VoiceBarState* barState() { return &barState_; }
    bool isEnabled() const { return config_.isFeatureEnabled("voice_call", false); }
    /// None while voice is off or nobody is signed in.
    VoiceCallService* service() const { return service_.get(); }
    VoiceDevices& devices() const { return devices_; }

    Q_INVOKABLE void toggleCall();
    Q_INVOKABLE void joinCall(bool isMuted = false);
    Q_INVOKABLE void hangUp();
    Q_INVOKABLE void toggleMute();
    /// For a page that closes: the closed channel tells the others.
    Q_INVOKABLE void leaveSilently();

signals:
    void isEnabledChanged();
    /// Anything that the panel shows.
    void serviceChanged();

private:
    void applyVoiceAvailability();
    void createVoiceCallService();
    void updateVoiceUiState();
    bool isInVoiceCall() const;

    RoomChannel& channel_;
    AppConfigProvider& config_;
    AuthSession& session_;
    Clock& clock_;
    Notices& notices_;
    VoiceDevices& devices_;
    VoiceBarState barState_;
    std::unique_ptr<VoiceCallService> service_;
};
