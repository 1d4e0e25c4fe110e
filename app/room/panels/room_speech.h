#pragma once

#include "app/core/app_context.h"
#include "app/room/panels/tts_service.h"
#include "platform/preferences/preferences.h"

/// Says who comes into a room, who leaves it and what the others write, as the person wants it. Owned by the room page.
class RoomSpeech : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Owned by a room page")
    /// Without a speech service the choices are kept, and nothing is heard.
    Q_PROPERTY(bool isSupported READ isSupported CONSTANT)
    Q_PROPERTY(bool ttsEnabled READ ttsEnabled WRITE setTtsEnabled NOTIFY changed)
    Q_PROPERTY(bool ttsOnlyMentions READ ttsOnlyMentions WRITE setTtsOnlyMentions NOTIFY changed)
    Q_PROPERTY(bool ttsUserJoinLeave READ ttsUserJoinLeave WRITE setTtsUserJoinLeave NOTIFY changed)
    Q_PROPERTY(double speechRate READ speechRate WRITE setTtsSpeechRate NOTIFY changed)
    Q_PROPERTY(double pitch READ pitch WRITE setTtsPitch NOTIFY changed)
    Q_PROPERTY(double volume READ volume WRITE setTtsVolume NOTIFY changed)

public:
    explicit RoomSpeech(AppContext& context);

    void initTts();
    bool isSupported() const { return service_.isSupported(); }
    bool ttsEnabled() const;
    bool ttsOnlyMentions() const;
    bool ttsUserJoinLeave() const;
    double speechRate() const;
    double pitch() const;
    double volume() const;
    void setTtsEnabled(bool isOn);
    void setTtsOnlyMentions(bool isOn);
    void setTtsUserJoinLeave(bool isOn);
    void setTtsSpeechRate(double rate);
    void setTtsPitch(double pitch);
    void setTtsVolume(double volume);

    void onMemberJoined(const QString& name) { announce(name, QStringLiteral("加入")); }
    void onMemberLeft(const QString& name) { announce(name, QStringLiteral("离开")); }
    void onChatLine(const QString& text, const QString& name);
    /// Lets the person hear how it sounds.
    Q_INVOKABLE void tryOut() { service_.speak(QStringLiteral("欢迎来到房间")); }

signals:
    void changed();
    /// For the notices over the film.
    void noticed(const QString& text, const QString& icon, const QString& style);

private:
    void announce(const QString& name, const QString& what);

    AppContext& context_;
    Preferences& preferences_;
    TtsService service_;
};
