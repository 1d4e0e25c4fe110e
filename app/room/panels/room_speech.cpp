#include "app/room/panels/room_speech.h"

#include "app/core/auth_session.h"
#include "platform/text/log.h"

#include <QRegularExpression>

namespace {

constexpr char enabledKey[] = "tts_enabled";
constexpr char onlyMentionsKey[] = "tts_only_mentions";
constexpr char joinLeaveKey[] = "tts_user_join_leave";
constexpr char rateKey[] = "tts_speech_rate";
constexpr char pitchKey[] = "tts_pitch";
constexpr char volumeKey[] = "tts_volume";
const QString success = QStringLiteral("success");

/// Who is called li is not meant by "@lisa".
bool isMentioned(const QString& name, const QString& text) {
    const QRegularExpression mention('@' + QRegularExpression::escape(name) + "(?![A-Za-z0-9_])");
    return mention.match(text).hasMatch();
}

const char* word(bool value) { return value ? "true" : "false"; }

} // namespace

RoomSpeech::RoomSpeech(AppContext& context)
    : context_(context)
    , preferences_(context.get<Preferences>()) {}

void RoomSpeech::initTts() {
    logLine(QStringLiteral("TTS: 开始初始化"));
    service_.init();
    logLine(QStringLiteral("TTS: 从设置加载 - _ttsEnabled: %1, _ttsOnlyMentions: %2, _ttsUserJoinLeave: %3")
                .arg(word(ttsEnabled()), word(ttsOnlyMentions()), word(ttsUserJoinLeave())));
    service_.setSpeechRate(speechRate());
    service_.setPitch(pitch());
    service_.setVolume(volume());
    service_.setEnabled(ttsEnabled());
    logLine(QStringLiteral("TTS 初始化完成，启用状态: ") + word(ttsEnabled()));
}

bool RoomSpeech::ttsEnabled() const { return preferences_.boolean(enabledKey).value_or(false); }
bool RoomSpeech::ttsOnlyMentions() const { return preferences_.boolean(onlyMentionsKey).value_or(false); }
bool RoomSpeech::ttsUserJoinLeave() const { return preferences_.boolean(joinLeaveKey).value_or(true); }
double RoomSpeech::speechRate() const { return preferences_.number(rateKey).value_or(0.5); }
double RoomSpeech::pitch() const { return preferences_.number(pitchKey).value_or(1); }
double RoomSpeech::volume() const { return preferences_.number(volumeKey).value_or(0.8); }

void RoomSpeech::setTtsEnabled(bool isOn) {
    preferences_.set(enabledKey, isOn);
    service_.setEnabled(isOn);
    emit changed();
    emit noticed(isOn ? QStringLiteral("TTS 语音播报已开启") : QStringLiteral("TTS 语音播报已关闭"),
                 isOn ? QStringLiteral("volume_up") : QStringLiteral("volume_off"),
                 isOn ? success : QString());
}

void RoomSpeech::setTtsOnlyMentions(bool isOn) {
    preferences_.set(onlyMentionsKey, isOn);
    emit changed();
    emit noticed(isOn ? QStringLiteral("只播报 @ 我的消息") : QStringLiteral("播报所有消息"),
                 QStringLiteral("alternate_email"), success);
}

void RoomSpeech::setTtsUserJoinLeave(bool isOn) {
    preferences_.set(joinLeaveKey, isOn);
    emit changed();
    emit noticed(isOn ? QStringLiteral("已开启用户进出播报") : QStringLiteral("已关闭用户进出播报"),
                 QStringLiteral("people"), success);
}

void RoomSpeech::setTtsSpeechRate(double rate) {
    preferences_.set(rateKey, rate);
    service_.setSpeechRate(rate);
    emit changed();
}

void RoomSpeech::setTtsPitch(double pitch) {
    preferences_.set(pitchKey, pitch);
    service_.setPitch(pitch);
    emit changed();
}

void RoomSpeech::setTtsVolume(double volume) {
    preferences_.set(volumeKey, volume);
    service_.setVolume(volume);
    emit changed();
}

void RoomSpeech::announce(const QString& name, const QString& what) {
    logLine(QStringLiteral("TTS: 用户%1房间 - %2").arg(what, name));
    if (!ttsEnabled() || !ttsUserJoinLeave())
        return logLine(QStringLiteral("TTS: 跳过用户进出播报 - TTS未启用或用户进出播报已关闭"));
    if (name == context_.get<AuthSession>().username())
        return logLine(QStringLiteral("TTS: 跳过播报 - 自己的加入/离开"));
    const QString text = name + ' ' + what + QStringLiteral("了房间");
    logLine(QStringLiteral("TTS: 准备播报用户进出: ") + text);
    service_.speak(text);
}

void RoomSpeech::onChatLine(const QString& text, const QString& name) {
    logLine(QStringLiteral("TTS: 收到消息，开始处理 TTS 播报"));
    const QString me = context_.get<AuthSession>().username();
    if (!ttsEnabled())
        return logLine(QStringLiteral("TTS: 跳过播报 - TTS未启用或系统消息"));
    if (name != me && (!ttsOnlyMentions() || isMentioned(me, text)))
        service_.speak(name + QStringLiteral("：") + text);
}
