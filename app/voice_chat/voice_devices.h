#pragma once

#include "platform/async/task.h"
#include "platform/voice/load_voice_engine.h"

class VoiceCallService;

/// What all calls of the client share: the media engine, loaded with the first one, and the loudspeakers that
/// the user chose, until the program ends.
class VoiceDevices : public QObject {
    Q_OBJECT

public:
    using MakeEngine = std::function<std::unique_ptr<VoiceMediaEngine>()>;

    explicit VoiceDevices(MakeEngine makeEngine)
        : makeEngine_(std::move(makeEngine)) {}

    /// Fails when it cannot be loaded.
    Task<VoiceMediaEngine*> engine();

    /// None follows the system.
    std::optional<QString> preferredAudioOutputId;
    /// The one call that follows changes of the loudspeakers.
    QPointer<VoiceCallService> registeredService;

private:
    Task<> load();

    MakeEngine makeEngine_;
    std::optional<Task<>> loading_;
    std::unique_ptr<VoiceMediaEngine> engine_;
};
