#pragma once

#include "tests/support/wait_for.h"

#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

#include <csignal>

/// A sound service that can go away.
class SoundService {
public:
    SoundService() {
        qputenv("PULSE_SERVER", "unix:" + folder_.filePath("socket").toUtf8());
        qputenv("KIVORA_AUDIO_OUTPUT", "pulse");
        start();
    }
    ~SoundService() {
        stop();
        qunsetenv("PULSE_SERVER");
        qputenv("KIVORA_AUDIO_OUTPUT", "null");
    }
    void start() {
        server_.start("pulseaudio",
                      {"-n", "--daemonize=no", "--exit-idle-time=-1", "--use-pid-file=no",
                       "--disable-shm=yes", "-L", "module-null-sink", "-L",
                       "module-native-protocol-unix auth-anonymous=1 socket=" + folder_.filePath("socket")});
        waitUntil([this] { return QFile::exists(folder_.filePath("socket")); });
    }
    /// Players that tell it something wait until it goes on.
    void hang(bool isHanging) { ::kill(pid_t(server_.processId()), isHanging ? SIGSTOP : SIGCONT); }
    void stop() {
        server_.terminate();
        server_.waitForFinished();
    }

private:
    QTemporaryDir folder_;
    QProcess server_;
};
