/*
 * Sets up a private PulseAudio server for voice tests and runs one client program per person
 * against it. Each microphone is a null sink into which pacat plays that person's own tone, and
 * each pair of loudspeakers is a null sink whose monitor parec records. Who hears whom is then
 * read from the strength of the tones in those recordings. The server must answer before the
 * players and recorders start, and the clients find it through the environment made here. Room and
 * accounts come from openRoom(), whose names and password Person uses to sign in.
 */
#include "tests/voice/people.h"

#include <QStandardPaths>

#include <cmath>

namespace {

constexpr int rate = 16000;
// Half a second, 8000 samples. The persons' tones fit it in whole cycles (400 Hz makes 200, 570 Hz
// makes 285), so one tone adds almost nothing to the measure of another.
constexpr int window = rate / 2;
const QString password = "secret1";

QString microphone(int person) { return QStringLiteral("microphone%1").arg(person); }
QString loudspeakers(int person) { return QStringLiteral("loudspeakers%1").arg(person); }

/// The usual length is enough for a test.
QByteArray hum(int tone, double seconds = 180) {
    // Two bytes a sample: 180 seconds are 2,880,000 samples or 5,760,000 bytes.
    QByteArray sound(qsizetype(rate * seconds) * 2, Qt::Uninitialized);
    auto* samples = reinterpret_cast<qint16*>(sound.data());
    for (qsizetype i = 0; i < sound.size() / 2; ++i)
        samples[i] = qint16(8000 * std::sin(2 * M_PI * tone * double(i) / rate));
    return sound;
}

/// How much of the sound swings along with the tone, from 0 to 1.
double strength(const qint16* samples, int count, int tone) {
    // Correlates the sound with a sine and a cosine, so the phase at which the recording begins
    // does not matter. A tone of amplitude A sums up to A * count / 2, hence the factor 2; the
    // hum's 8000 gives 8000 / 32768, about 0.24. The count must not be zero.
    double sine = 0, cosine = 0;
    for (int i = 0; i < count; ++i) {
        const double angle = 2 * M_PI * tone * i / rate;
        sine += samples[i] * std::sin(angle);
        cosine += samples[i] * std::cos(angle);
    }
    return 2 * std::hypot(sine, cosine) / count / 32768;
}

/// Waits for a tone in what a program records.
class ToneWatch {
public:
    ToneWatch(QProcess& ears, int tone)
        : ears_(ears)
        , tone_(tone) {}

    /// `now` is the time until which there is sound.
    void listen(double now) {
        // Works through the sound in pieces of 80 samples, 5 ms each, and keeps an incomplete rest
        // for the next call. The piece under test is still in the buffer when the time is taken,
        // so the buffer's length is subtracted to get the piece's start: with 480 bytes left, 15
        // ms, and now at 100, it is 85. Pieces after the first hit are still removed.
        sound_ += ears_.readAllStandardOutput();
        for (; sound_.size() >= 2 * piece; sound_.remove(0, 2 * piece))
            if (!heardAt &&
                strength(reinterpret_cast<const qint16*>(sound_.constData()), piece, tone_) > 0.03)
                heardAt = now - double(sound_.size()) / 2 / rate * 1000;
    }
    std::optional<double> heardAt;

private:
    static constexpr int piece = rate / 200;
    QProcess& ears_;
    const int tone_;
    QByteArray sound_;
};

} // namespace

SoundSystem::SoundSystem(int people, int withHeadset)
    : withHeadset_(withHeadset) {
    // With -n the server loads none of the machine's default setup, only the modules named here.
    // Its socket lies in the temporary folder, and no idle time makes it exit.
    QStringList arguments{"-n",
                          "--daemonize=no",
                          "--exit-idle-time=-1",
                          "--use-pid-file=no",
                          "--disable-shm=yes",
                          "-L",
                          "module-native-protocol-unix auth-anonymous=1 socket=" +
                              folder_.filePath("socket")};
    // A null sink plays to nobody but offers its sound as a source named ".monitor"; that is how a
    // sink can serve as a microphone.
    for (int person = 0; person < people; ++person)
        arguments << "-L"
                  << "module-null-sink sink_name=" + loudspeakers(person) << "-L"
                  << "module-null-sink sink_name=" + microphone(person);
    // The headset is a second source on top of that person's microphone, so unloading its module
    // takes the device away while the microphone's sink stays. The rescue module moves streams
    // from a vanished device to another one.
    if (withHeadset_ >= 0)
        arguments << "-L"
                  << "module-rescue-streams"
                  << "-L"
                  << "module-remap-source source_name=headset master=" + microphone(withHeadset_) +
                         ".monitor";
    server_.setProcessEnvironment(environment(0));
    server_.setStandardErrorFile(QProcess::nullDevice());
    server_.start("pulseaudio", arguments);
    // The process runs before its socket accepts anyone; until then pactl prints no server
    // information, so it is asked again and again.
    if (!waitUntil([&] { return ask({"info"}).contains("Server Name"); }, 10000))
        throw Failure("the sound system does not start");
    for (int person = 0; person < people; ++person) {
        ears_.push_back(start("parec", loudspeakers(person) + ".monitor", QProcess::nullDevice()));
        QFile voice(folder_.filePath(microphone(person)));
        voice.open(QIODevice::WriteOnly);
        voice.write(hum(toneOf(person)));
        voices_.push_back(start("pacat", microphone(person), voice.fileName()));
    }
}

SoundSystem::~SoundSystem() {
    // Players and recorders go first, while their server still runs.
    for (auto* programs : {&ears_, &voices_})
        for (const auto& program : *programs)
            program->kill(), program->waitForFinished();
    server_.terminate();
    server_.waitForFinished();
}

std::unique_ptr<QProcess> SoundSystem::start(const QString& program, const QString& device,
                                             const QString& input, int latencyMs) const {
    auto process = std::make_unique<QProcess>();
    process->setStandardInputFile(input);
    process->setProcessEnvironment(environment(0));
    process->start(program,
                   {"--device=" + device, "--format=s16le", "--channels=1",
                    "--latency-msec=" + QString::number(latencyMs), "--rate=" + QString::number(rate)});
    return process;
}

QProcessEnvironment SoundSystem::environment(int person) const {
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("HOME", folder_.path());
    // What the media library knows of its plugins is the machine's, and takes seconds to gather.
    environment.insert("XDG_CACHE_HOME",
                       QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation));
    environment.insert("XDG_RUNTIME_DIR", folder_.path());
    // Sends every program started with this environment to the private server instead of the
    // machine's own.
    environment.insert("PULSE_SERVER", "unix:" + folder_.filePath("socket"));
    // Who has the headset takes what the system offers.
    if (person != withHeadset_)
        environment.insert("PULSE_SOURCE", microphone(person) + ".monitor");
    return environment;
}

QByteArray SoundSystem::ask(const QStringList& question) const {
    QProcess control;
    control.setProcessEnvironment(environment(0));
    control.start("pactl", question);
    control.waitForFinished();
    return control.readAllStandardOutput();
}

int SoundSystem::listenersAt(int person) const {
    // The short lists have tab-separated columns. Recordings name their source by index, in the
    // second column, so the microphone's index is looked up first. The split leaves an empty last
    // line; it must not count when no source was found and the index is empty too.
    const auto table = [this](const char* kind) { return QString(ask({"list", "short", kind})).split('\n'); };
    QString index;
    for (const QString& source : table("sources"))
        if (source.section('\t', 1, 1) == microphone(person) + ".monitor")
            index = source.section('\t', 0, 0);
    int listeners = 0;
    for (const QString& recording : table("source-outputs"))
        listeners += !recording.isEmpty() && recording.section('\t', 1, 1) == index;
    return listeners;
}

double SoundSystem::loudness(int person, int tone) {
    QProcess& ears = *ears_.at(size_t(person));
    // The recorder runs all the time, so sound already read in is dropped to measure what plays
    // now. If no more comes within a second, what has arrived is measured, and nothing at all
    // gives 0.
    ears.readAllStandardOutput();
    QByteArray sound;
    while (sound.size() < window * 2 && ears.waitForReadyRead(1000))
        sound += ears.readAllStandardOutput();
    const int heard = std::min<int>(window, int(sound.size() / 2));
    return heard > 0 ? strength(reinterpret_cast<const qint16*>(sound.constData()), heard, tone) : 0;
}

std::optional<double> SoundSystem::delay(int speaker, int listener) {
    constexpr int tone = 3000;
    constexpr int latencyMs = 5;
    // Both ends are recorded with the same short latency and timed by one clock, so what the
    // recorders add largely cancels out. Heard at 290 ms and said at 120 ms makes a delay of 170
    // ms.
    const auto mouth = start("parec", microphone(speaker) + ".monitor", QProcess::nullDevice(), latencyMs);
    const auto ears = start("parec", loudspeakers(listener) + ".monitor", QProcess::nullDevice(), latencyMs);
    ToneWatch said(*mouth, tone), heard(*ears, tone);
    // Both recorders must already deliver before the beep starts, or their start-up would count as
    // delay or swallow the beep.
    if (!mouth->waitForReadyRead() || !ears->waitForReadyRead())
        return {};
    QFile beep(folder_.filePath("beep"));
    beep.open(QIODevice::WriteOnly);
    beep.write(hum(tone, 0.2));
    beep.close();
    const auto voice = start("pacat", microphone(speaker), beep.fileName());
    QElapsedTimer time;
    time.start();
    while (!heard.heardAt && !time.hasExpired(3000)) {
        mouth->waitForReadyRead(1);
        ears->waitForReadyRead(1);
        const double now = double(time.nsecsElapsed()) / 1e6;
        said.listen(now);
        heard.listen(now);
    }
    for (const auto& program : {voice.get(), mouth.get(), ears.get()})
        program->kill(), program->waitForFinished();
    return said.heardAt && heard.heardAt ? std::optional(*heard.heardAt - *said.heardAt) : std::nullopt;
}

Person::Person(const TestService& service, SoundSystem& sounds, int number, const QString& room) {
    process_.setProcessEnvironment(sounds.environment(number));
    process_.setStandardErrorFile(sounds.logOf(number));
    process_.start(VOICE_CALLER, {service.origin(), QStringLiteral("p%1").arg(number), password, room,
                                  loudspeakers(number)});
    if (!tells("inside"))
        throw Failure("somebody does not get into the room");
}

Person::~Person() {
    // The caller takes the end of its input as a command to quit; only if it has not ended after
    // five seconds is it killed.
    process_.closeWriteChannel();
    if (!process_.waitForFinished(5000))
        isKilled();
}

const QStringList& Person::lines() {
    while (process_.canReadLine())
        lines_ << QString(process_.readLine()).trimmed();
    return lines_;
}

// Searches from just behind the last line found, so each line answers only once: after "joined", a
// second tells("joined") needs a new one. Lines skipped on the way to a match are passed over for
// good, though lines() still has them.
bool Person::tells(const QString& line) {
    // Several clients start at once, each with an engine for sound.
    if (!waitUntil([&] { return lines().indexOf(line, heard_) >= 0; }, 60000))
        return false;
    heard_ = lines_.indexOf(line, heard_) + 1;
    return true;
}

QString openRoom(TestService& service, int people) {
    QString code;
    for (int person = 0; person < people; ++person) {
        const QString name = QStringLiteral("p%1").arg(person);
        service.addUser(name, name + "@example.com", password);
        const QString token =
            service.postForm("/token", "username=" + name.toUtf8() + "&password=" + password.toUtf8())
                .json()["access_token"]
                .toString();
        // The first person opens the room, and its code lets the others join.
        if (code.isEmpty())
            code = service.send("POST", "/rooms/", {{"name", "语音"}}, token).json()["room_code"].toString();
        else
            service.send("POST", "/rooms/" + code + "/join", {}, token);
    }
    return code;
}
