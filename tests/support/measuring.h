#pragma once

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QProcess>

#include <algorithm>
#include <limits>
#include <vector>

#include <unistd.h>

/// What the comparisons of ./dev bench have in common.

inline double percentile(std::vector<double> values, double part) {
    if (values.empty())
        return std::numeric_limits<double>::quiet_NaN();
    std::sort(values.begin(), values.end());
    return values[size_t(part * double(values.size() - 1))];
}

inline double median(std::vector<double> values) { return percentile(std::move(values), 0.5); }

/// Processor time of a process in milliseconds, all its threads together.
inline double processorTime(qint64 process) {
    QFile file(QStringLiteral("/proc/%1/stat").arg(process));
    file.open(QIODevice::ReadOnly);
    const QByteArray line = file.readAll();
    const QList<QByteArray> fields = line.mid(line.lastIndexOf(')') + 2).split(' ');
    return (fields.value(11).toDouble() + fields.value(12).toDouble()) * 1000 / double(sysconf(_SC_CLK_TCK));
}

/// What a process holds, in MiB: with what it shares with others in part ("Pss") or only its own
/// ("Private_Dirty").
inline double memoryOf(qint64 process, const char* kind = "Pss") {
    QFile file(QStringLiteral("/proc/%1/smaps_rollup").arg(process));
    if (!file.open(QIODevice::ReadOnly))
        return 0;
    for (const QByteArray& line : file.readAll().split('\n'))
        if (line.startsWith(QByteArray(kind) + ':'))
            return line.mid(line.indexOf(':') + 1).trimmed().split(' ').first().toDouble() / 1024;
    return 0;
}

/// Half a minute in 1080p, beside the program; made once.
inline QString benchFilm() {
    const QString path = QDir(QCoreApplication::applicationDirPath()).filePath("bench-1080p.mp4");
    if (!QFile::exists(path))
        QProcess::execute(
            "ffmpeg",
            QStringLiteral("-loglevel error -y -f lavfi -i testsrc2=size=1920x1080:rate=30:duration=30 "
                           "-f lavfi -i sine=frequency=440:duration=30 -vf noise=alls=12:allf=t "
                           "-c:v libx264 -preset veryfast -b:v 6M -pix_fmt yuv420p -c:a aac -shortest")
                    .split(' ')
                << path);
    return path;
}
