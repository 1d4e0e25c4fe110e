#include "service/test_service.h"
#include "tests/support/measuring.h"
#include "tests/support/signed_in_profile.h"
#include "tests/support/wait_for.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QProcess>
#include <QTemporaryDir>

#include <cstdio>

/// Starts the client, signed in and at home, and an empty Qt Quick window, turn by turn, and prints how
/// many times longer the client takes to its first frame and how many times more memory it holds.

namespace {

constexpr int runs = 7;

struct Measurement {
    double firstFrame = 0; // ms
    double memory = 0;     // MiB
};

Measurement measure(const QString& program, const QByteArray& firstFrameMark,
                    const QProcessEnvironment& environment) {
    QProcess process;
    process.setProcessEnvironment(environment);
    process.setProcessChannelMode(QProcess::MergedChannels);
    QElapsedTimer clock;
    clock.start();
    process.start(program, {});
    QByteArray output;
    while (!output.contains(firstFrameMark)) {
        if (!process.waitForReadyRead(20000))
            throw Failure(QStringLiteral("%1 showed nothing:\n%2").arg(program, QString::fromUtf8(output)));
        output += process.readAll();
    }
    Measurement result{.firstFrame = double(clock.nsecsElapsed()) / 1e6};
    // Let it settle: what comes after the first frame counts for the memory.
    QElapsedTimer settling;
    settling.start();
    while (settling.elapsed() < 3000)
        process.waitForReadyRead(100);
    result.memory = memoryOf(process.processId());
    process.terminate();
    if (!process.waitForFinished(5000))
        process.kill();
    process.waitForFinished();
    return result;
}

void print(const char* what, const char* unit, const std::vector<double>& client,
           const std::vector<double>& empty) {
    std::printf("%s: client %.0f %s, empty window %.0f %s, ratio %.2f\n", what, median(client), unit,
                median(empty), unit, median(client) / median(empty));
}

} // namespace

int main(int argc, char** argv) {
    QCoreApplication application(argc, argv);
    const TestService service({"--demo"});
    const QTemporaryDir profile;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("KIVORA_API_ORIGIN", service.origin());
    environment.insert("KIVORA_DATA_DIR", profile.path());
    // Without a message bus the toolkit starts one, which takes longer than all else.
    environment.insert("DBUS_SESSION_BUS_ADDRESS", "unix:path=/none");
    // A program that is measured takes no links from whoever works here.
    environment.insert("XDG_DATA_HOME", profile.filePath("data"));
    environment.insert("XDG_CONFIG_HOME", profile.filePath("config"));

    std::vector<double> clientFrame, emptyFrame, clientMemory, emptyMemory;
    // The first run of each fills the caches and does not count.
    for (int run = 0; run <= runs; ++run) {
        // Without a secret store the client keeps a session for one run only.
        writeSignedInProfile(service.origin(), profile.path());
        const Measurement client = measure(KIVORA_PROGRAM, "首帧用时", environment);
        const Measurement empty = measure(KIVORA_EMPTY_WINDOW, "first frame", environment);
        if (run == 0)
            continue;
        clientFrame.push_back(client.firstFrame);
        emptyFrame.push_back(empty.firstFrame);
        clientMemory.push_back(client.memory);
        emptyMemory.push_back(empty.memory);
    }
    print("time to the first frame", "ms", clientFrame, emptyFrame);
    print("memory", "MiB", clientMemory, emptyMemory);
    return 0;
}
