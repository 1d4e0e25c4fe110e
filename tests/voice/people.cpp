#include "tests/voice/people.h"

#include <QDir>
#include <QStandardPaths>

#include <cmath>

namespace {

constexpr int rate = 16000;
constexpr int window = rate / 2;
const QString password = "secret1";

QString microphone(int person) { return QStringLiteral("microphone%1").arg(person); }
QString loudspeakers(int person) { return QStringLiteral("loudspeakers%1").arg(person); }

/// Long enough for a test.
QByteArray hum(int tone) {
    QByteArray sound(qsizetype(rate) * 180 * 2, Qt::Uninitialized);
    auto* samples = reinterpret_cast<qint16*>(sound.data());
    for (qsizetype i = 0; i < sound.size() / 2; ++i)
        samples[i] = qint16(8000 * std::sin(2 * M_PI * tone * double(i) / rate));
    return sound;
}

} // namespace

SoundSystem::SoundSystem(int people) {
    QStringList arguments{"-n",
                          "--daemonize=no",
                          "--exit-idle-time=-1",
                          "--use-pid-file=no",
                          "--disable-shm=yes",
                          "-L",
                          "module-native-protocol-unix auth-anonymous=1 socket=" +
                              folder_.filePath("socket")};
    for (int person = 0; person < people; ++person)
        arguments << "-L"
                  << "module-null-sink sink_name=" + loudspeakers(person) << "-L"
                  << "module-null-sink sink_name=" + microphone(person);
    server_.setProcessEnvironment(environment(0));
    server_.setStandardErrorFile(QProcess::nullDevice());
    server_.start("pulseaudio", arguments);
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
    for (auto* programs : {&ears_, &voices_})
        for (const auto& program : *programs)
            program->kill(), program->waitForFinished();
    server_.terminate();
    server_.waitForFinished();
}

std::unique_ptr<QProcess> SoundSystem::start(const QString& program, const QString& device,
                                             const QString& input) const {
    auto process = std::make_unique<QProcess>();
    process->setStandardInputFile(input);
    process->setProcessEnvironment(environment(0));
    process->start(program, {"--device=" + device, "--format=s16le", "--channels=1", "--latency-msec=50",
                             "--rate=" + QString::number(rate)});
    return process;
}

QProcessEnvironment SoundSystem::environment(int person) const {
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("HOME", folder_.path());
    environment.insert("XDG_RUNTIME_DIR", folder_.path());
    environment.insert("PULSE_SERVER", "unix:" + folder_.filePath("socket"));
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
    ears.readAllStandardOutput();
    QByteArray sound;
    while (sound.size() < window * 2 && ears.waitForReadyRead(1000))
        sound += ears.readAllStandardOutput();
    const auto* samples = reinterpret_cast<const qint16*>(sound.constData());
    // How much of the sound swings along with the tone.
    double sine = 0, cosine = 0;
    for (int i = 0; i < std::min<int>(window, int(sound.size() / 2)); ++i) {
        const double angle = 2 * M_PI * tone * i / rate;
        sine += samples[i] * std::sin(angle);
        cosine += samples[i] * std::cos(angle);
    }
    return 2 * std::hypot(sine, cosine) / window / 32768;
}

Person::Person(const TestService& service, SoundSystem& sounds, int number, const QString& room) {
    process_.setProcessEnvironment(sounds.environment(number));
    process_.setStandardErrorFile(QDir::temp().filePath(QStringLiteral("voice-caller-%1.log").arg(number)));
    process_.start(VOICE_CALLER, {service.origin(), QStringLiteral("p%1").arg(number), password, room,
                                  loudspeakers(number)});
    if (!tells("inside"))
        throw Failure("somebody does not get into the room");
}

Person::~Person() {
    process_.closeWriteChannel();
    if (!process_.waitForFinished(5000))
        isKilled();
}

const QStringList& Person::lines() {
    while (process_.canReadLine())
        lines_ << QString(process_.readLine()).trimmed();
    return lines_;
}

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
        if (code.isEmpty())
            code = service.send("POST", "/rooms/", {{"name", "语音"}}, token).json()["room_code"].toString();
        else
            service.send("POST", "/rooms/" + code + "/join", {}, token);
    }
    return code;
}
