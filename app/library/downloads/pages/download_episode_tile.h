#pragma once

#include "app/library/downloads/download_record.h"

#include <QObject>

/// An episode as its row shows it.
class DownloadEpisodeTile {
    Q_GADGET
    Q_PROPERTY(int number READ number)
    Q_PROPERTY(QString name READ name)
    /// "waiting", "downloading", "completed", "failed", "paused" or "resolving".
    Q_PROPERTY(QString state READ state)
    Q_PROPERTY(QString statusText READ statusText)
    /// From 0 to 1; below 0 nobody knows how much is still to come.
    Q_PROPERTY(double progress READ progress)

public:
    DownloadEpisodeTile() = default;
    explicit DownloadEpisodeTile(const DownloadEpisode& episode)
        : episode_(episode) {}

    /// Whether it shows the same. By what the texts are made of: a series has a thousand of them.
    bool operator==(const DownloadEpisodeTile& other) const;

    int number() const { return episode_.episodeNumber; }
    const QString& name() const { return episode_.episodeName; }
    QString state() const;
    QString statusText() const;
    double progress() const { return episode_.progressPercent > 0 ? episode_.progressPercent : -1; }

private:
    QString downloadingText() const;

    DownloadEpisode episode_;
};

QString formatDownloadSize(qint64 bytes);
/// Empty for a line on which nothing comes.
QString formatDownloadSpeed(double bytesPerSecond);
