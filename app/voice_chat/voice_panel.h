/*
 * Offers QML one flat view of a room's voice call, whether or not a call service exists. Most
 * properties are computed from the service when read and share the signal changed(), while the
 * member rows are a model kept by the panel.
 */
#pragma once

#include "app/core/screen.h"
#include "app/voice_chat/room_voice.h"
#include "app/voice_chat/voice_member_rows.h"

/// The voice section of a room's settings: who talks, the own microphone and the loudspeakers.
class VoicePanel : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(RoomVoice* voice READ voice WRITE setVoice NOTIFY voiceChanged REQUIRED)
    Q_PROPERTY(State state READ state NOTIFY changed)
    Q_PROPERTY(QString headline READ headline NOTIFY changed)
    Q_PROPERTY(QString detail READ detail NOTIFY changed)
    Q_PROPERTY(bool canHangUp READ canHangUp NOTIFY changed)
    Q_PROPERTY(bool isMuted READ isMuted NOTIFY changed)
    Q_PROPERTY(VoiceMemberRows* members READ members CONSTANT)
    /// The name of the loudspeakers in use.
    Q_PROPERTY(QString outputLabel READ outputLabel NOTIFY changed)

public:
    enum State { Idle, Connecting, InCall, Failed };
    Q_ENUM(State)

    RoomVoice* voice() const { return voice_; }
    void setVoice(RoomVoice* voice);
    State state() const;
    QString headline() const;
    QString detail() const;
    bool canHangUp() const;
    // False without a service, whereas a service without a stream reports itself as muted.
    bool isMuted() const { return service() && service()->isMuted(); }
    // The model is part of the panel and only its rows change, hence CONSTANT.
    VoiceMemberRows* members() { return &members_; }
    QString outputLabel() const;

    // QML does not get the task, so it cannot wait for the choice to finish.
    Q_INVOKABLE void chooseOutput() { pickAudioOutput(); }

signals:
    void voiceChanged();
    void changed();

private:
    VoiceCallService* service() const { return voice_ ? voice_->service() : nullptr; }
    void update();
    Task<> pickAudioOutput();

    // Becomes null when the voice is destroyed, and service() then returns null too.
    QPointer<RoomVoice> voice_;
    VoiceMemberRows members_;
};
