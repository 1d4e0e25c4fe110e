#include "app/room/panels/tts_service.h"

#include "platform/text/log.h"

#include <QStandardPaths>

#include <cmath>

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
    if (!isEnabled && isSupported())
        QProcess::startDetached(program_, {QStringLiteral("--cancel")});
}

void TtsService::speak(const QString& text) {
    if (!isSupported()) {
        logLine(QStringLiteral("TTS Service: 当前平台不支持（Web/Windows），跳过"));
        return;
    }
    if (!isEnabled_)
        return;
    const auto percent = [](double value) { return QString::number(std::lround(std::clamp(value, -100.0, 100.0))); };
    // Behind "--" no text is taken for an option.
    QProcess::startDetached(program_, {"--rate", percent((rate_ - 0.5) * 200), "--pitch",
                                       percent((pitch_ - 1) * 100), "--volume", percent(volume_ * 200 - 100),
                                       "--language", "zh", "--", text});
}
