#include "app/room/panels/tts_service.h"

#include "platform/text/log.h"

#include <QStandardPaths>

#include <cmath>

namespace {
constexpr qsizetype mostWaiting = 3;
}

TtsService::TtsService() {
    connect(&voice_, &QProcess::finished, this, &TtsService::speakNext);
}

TtsService::~TtsService() { stop(); }

void TtsService::init() {
    if (isInitialised_) {
        logLine(QStringLiteral("TTS Service: 已经初始化，跳过"));
        return;
    }
    isInitialised_ = true;
    // The client of the speech dispatcher, which most Linux desktops have for their screen readers.
    program_ = QStandardPaths::findExecutable(QStringLiteral("spd-say"));
    if (!isSupported())
        logLine(QStringLiteral("TTS Service: 当前平台不支持或禁用（Web/Windows），跳过初始化"));
}

void TtsService::setEnabled(bool isEnabled) {
    isEnabled_ = isEnabled;
    if (!isEnabled)
        stop();
}

void TtsService::stop() {
    waiting_.clear();
    if (voice_.state() == QProcess::NotRunning)
        return;
    // The service speaks on without the program that asked it to.
    QProcess::startDetached(program_, {QStringLiteral("--cancel")});
    voice_.kill();
    voice_.waitForFinished(1000);
}

void TtsService::speak(const QString& text) {
    logLine(QStringLiteral("TTS Service: speak() 被调用，文本: %1, force: false").arg(text));
    logLine(QStringLiteral("TTS Service: _isEnabled = ") + (isEnabled_ ? "true" : "false"));
    if (!isSupported()) {
        logLine(QStringLiteral("TTS Service: 当前平台不支持（Web/Windows），跳过"));
        return;
    }
    if (!isEnabled_)
        return;
    waiting_ << text;
    if (waiting_.size() > mostWaiting)
        waiting_.removeFirst();
    speakNext();
}

void TtsService::speakNext() {
    if (waiting_.isEmpty() || voice_.state() != QProcess::NotRunning)
        return;
    const auto percent = [](double value) { return QString::number(std::lround(std::clamp(value, -100.0, 100.0))); };
    // Behind "--" no text is taken for an option.
    voice_.start(program_, {"--wait", "--priority", "message", "--rate", percent((rate_ - 0.5) * 200), "--pitch",
                            percent((pitch_ - 1) * 100), "--volume", percent(volume_ * 200 - 100), "--language", "zh",
                            "--", waiting_.takeFirst()});
}
