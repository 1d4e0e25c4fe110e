#pragma once

#include "service/test_service.h"
#include "tests/support/wait_for.h"

/// A sound system of its own in which every person has a microphone that hums a tone and loudspeakers that
/// the test listens to.
class SoundSystem {
public:
    /// One of them may have a headset for a microphone, which can be pulled out.
    explicit SoundSystem(int people, int withHeadset = -1);
    ~SoundSystem();

    QProcessEnvironment environment(int person) const;
    /// Where that person's program writes what happens in it.
    QString logOf(int person) const { return folder_.filePath(QStringLiteral("person%1.log").arg(person)); }
    static int toneOf(int person) { return 400 + 170 * person; }
    /// How many programs record from that microphone.
    int listenersAt(int person) const;
    /// How loud that tone is in what his loudspeakers play, from 0 to 1.
    double loudness(int person, int tone);
    /// How many milliseconds a short sound takes from one's microphone to the other's loudspeakers; none when
    /// it does not arrive.
    std::optional<double> delay(int speaker, int listener);
    void pullOutHeadset() { ask({"unload-module", "module-remap-source"}); }

private:
    QByteArray ask(const QStringList& question) const;
    /// One that records from a device or plays on it.
    std::unique_ptr<QProcess> start(const QString& program, const QString& device, const QString& input,
                                    int latencyMs = 50) const;

    const int withHeadset_;
    QTemporaryDir folder_;
    QProcess server_;
    std::vector<std::unique_ptr<QProcess>> ears_;
    std::vector<std::unique_ptr<QProcess>> voices_;
};

/// Somebody in a program of his own who is in the room and waits for commands.
class Person {
public:
    Person(const TestService& service, SoundSystem& sounds, int number, const QString& room);
    ~Person();

    void does(const char* command) {
        process_.write(QByteArray(command) + '\n'), process_.waitForBytesWritten();
    }
    /// Waits until he has told that line since the last time he was asked.
    bool tells(const QString& line);
    /// All that he has told by then.
    const QStringList& lines();
    void isKilled() { process_.kill(), process_.waitForFinished(); }
    qint64 processId() const { return process_.processId(); }

private:
    QProcess process_;
    QStringList lines_;
    qsizetype heard_ = 0;
};

/// A room with so many accounts in it, "p0", "p1"…, and the address under which it is known.
QString openRoom(TestService& service, int people);
