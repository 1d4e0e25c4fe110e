/*
 * Turns an episode's status and numbers into the texts of its row. A tile works on its own copy of
 * the episode and builds the texts on each call, so two tiles are compared by the values behind
 * the texts.
 */
#include "app/library/downloads/pages/download_episode_tile.h"

#include "platform/text/amount_text.h"

QString formatDownloadSize(qint64 bytes) {
    // Two decimals from 1 GiB on, one below.
    return sizeText(double(bytes), {.decimals = bytes < 1LL << 30 ? 1 : 2});
}

QString formatDownloadSpeed(double bytesPerSecond) {
    return bytesPerSecond > 0 ? sizeText(bytesPerSecond) + "/s" : QString();
}

bool DownloadEpisodeTile::operator==(const DownloadEpisodeTile& other) const {
    const auto shown = [](const DownloadEpisode& episode) {
        // Whatever a text here comes to depend on has to join this list, or a change to it would
        // count as no change.
        return std::tie(episode.episodeNumber, episode.episodeName, episode.status, episode.progressPercent,
                        episode.downloadedSegments, episode.totalSegments, episode.totalBytes, episode.speed,
                        episode.errorMessage);
    };
    return shown(episode_) == shown(other.episode_);
}

QString DownloadEpisodeTile::state() const {
    // The order has to follow the values of DownloadStatus, which serve as indexes. A value beyond
    // the list reads as "waiting".
    static const QStringList names{"waiting", "downloading", "completed", "failed", "paused", "resolving"};
    return names.value(int(episode_.status), names.first());
}

QString DownloadEpisodeTile::statusText() const {
    switch (episode_.status) {
    case DownloadStatus::downloading:
        return downloadingText();
    case DownloadStatus::completed:
        return QStringLiteral("已完成 · ") + formatDownloadSize(episode_.totalBytes);
    case DownloadStatus::failed:
        return episode_.errorMessage.isEmpty() ? QStringLiteral("下载失败") : episode_.errorMessage;
    case DownloadStatus::paused:
        // Progress is a fraction: 0.4256 is shown as 42.6%.
        return episode_.progressPercent > 0
                   ? QStringLiteral("已暂停 · %1%").arg(episode_.progressPercent * 100, 0, 'f', 1)
                   : QStringLiteral("已暂停");
    case DownloadStatus::resolving:
        return QStringLiteral("正在解析视频源");
    default:
        return QStringLiteral("等待中");
    }
}

QString DownloadEpisodeTile::downloadingText() const {
    // Without a known progress the bytes take the place of the percentage, and the segment count
    // is left out as well. With 0.4256, 12 of 30 segments and no speed the text is "42.6% ·
    // 12/30".
    QStringList parts{episode_.progressPercent > 0
                          ? QStringLiteral("%1%").arg(episode_.progressPercent * 100, 0, 'f', 1)
                          : formatDownloadSize(episode_.totalBytes)};
    if (episode_.progressPercent > 0 && episode_.totalSegments > 1)
        parts << QStringLiteral("%1/%2").arg(episode_.downloadedSegments).arg(episode_.totalSegments);
    // It is empty until something has come.
    if (const QString speed = formatDownloadSpeed(episode_.speed); !speed.isEmpty())
        parts << speed;
    return parts.join(QStringLiteral(" · "));
}
