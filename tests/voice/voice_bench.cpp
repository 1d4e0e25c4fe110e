#include "tests/voice/people.h"

#include <QCoreApplication>
#include <QFile>

#include <unistd.h>

#include <cstdio>

/// What a call of six costs one of them, and how late they hear each other.

namespace {

double processorSeconds(qint64 process) {
    QFile file(QStringLiteral("/proc/%1/stat").arg(process));
    file.open(QIODevice::ReadOnly);
    const QList<QByteArray> fields = file.readAll().split(')').last().simplified().split(' ');
    return (fields[11].toDouble() + fields[12].toDouble()) / double(sysconf(_SC_CLK_TCK));
}

double megabytes(qint64 process) {
    QFile file(QStringLiteral("/proc/%1/statm").arg(process));
    file.open(QIODevice::ReadOnly);
    return file.readAll().split(' ')[1].toDouble() * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

void rest(int milliseconds) {
    waitUntil([] { return false; }, milliseconds);
}

} // namespace

int main(int argc, char** argv) {
    QCoreApplication application(argc, argv);
    constexpr int people = 6;
    constexpr int seconds = 10;
    TestService service;
    const QString room = openRoom(service, people);
    SoundSystem sounds(people);
    std::vector<std::unique_ptr<Person>> all;
    for (int i = 0; i < people; ++i)
        all.push_back(std::make_unique<Person>(service, sounds, i, room));
    const qint64 watched = all.front()->processId();
    const double before = megabytes(watched);
    for (const auto& person : all) {
        person->does("call");
        person->tells("joined");
    }
    rest(5000);
    const double used = processorSeconds(watched);
    rest(seconds * 1000);
    std::printf("voice: with %d people each client takes %.1f %% of one core and %.0f MB more memory\n",
                people, (processorSeconds(watched) - used) / seconds * 100, megabytes(watched) - before);

    std::vector<double> delays;
    for (int i = 0; i < 11; ++i) {
        if (const auto delay = sounds.delay(0, 1))
            delays.push_back(*delay);
        rest(1000);
    }
    if (delays.empty())
        return 1;
    std::sort(delays.begin(), delays.end());
    std::printf("voice: a word takes %.0f ms from mouth to ear (%.0f to %.0f)\n", delays[delays.size() / 2],
                delays.front(), delays.back());
    return 0;
}
