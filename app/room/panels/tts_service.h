#pragma once

#include <QObject>
#include <QProcess>

/// Reads texts aloud with the speech service of the system, where there is one.
class TtsService : public QObject {
    Q_OBJECT

public:
    TtsService();
    ~TtsService() override;

    void init();
    bool isSupported() const { return !program_.isEmpty(); }
    bool isEnabled() const { return isEnabled_; }
    /// Turning it off ends what is being said.
    void setEnabled(bool isEnabled);

    /// What is said next waits for what is being said. Of many texts only the newest wait.
    void speak(const QString& text);

    /// From 0 to 1, with the usual speed in the middle.
    void setSpeechRate(double rate) { rate_ = std::clamp(rate, 0.0, 1.0); }
    /// From 0.5 to 2.
    void setPitch(double pitch) { pitch_ = std::clamp(pitch, 0.5, 2.0); }
    void setVolume(double volume) { volume_ = std::clamp(volume, 0.0, 1.0); }

private:
    void speakNext();
    void stop();

    bool isInitialised_ = false;
    bool isEnabled_ = false;
    QString program_;
    /// Runs for as long as it speaks.
    QProcess voice_;
    QStringList waiting_;
    double rate_ = 0.5;
    double pitch_ = 1;
    double volume_ = 0.8;
};
