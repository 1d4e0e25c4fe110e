/*
 * Shows one record of the downloads and passes the person's wishes back to the controller. Each
 * change there makes the card copy the record and rebuild its tiles; counts, size and progress are
 * worked out from that copy when asked for. Playing and deleting are coroutines that look the
 * episode up by number in the controller, not in the copy.
 */
#include "app/library/downloads/pages/download_record_card.h"

#include "app/core/notices.h"
#include "platform/text/local_path.h"

void DownloadRecordCard::opened() {
    connect(&downloads(), &DownloadsController::changed, this, &DownloadRecordCard::refresh);
    refresh();
}

void DownloadRecordCard::refresh() {
    const DownloadRecord* record = downloads().findRecord(recordId_);
    // Returning before anything is assigned keeps the last copy and its tiles as they were.
    if (!record)
        return;
    record_ = *record;
    std::vector<DownloadEpisodeTile> tiles;
    // The record holds its episodes by pointer, so a tile copies the episode itself; otherwise old
    // and new tiles would show the same object and never differ.
    for (const auto& [number, episode] : record_.episodes)
        tiles.emplace_back(*episode);
    episodes_.show(std::move(tiles));
    emit changed();
}

QString DownloadRecordCard::source() const {
    // Tested first, so an address that fits both conditions counts as "server".
    if (record_.sourceVideoUrl.startsWith("emby://"))
        return QStringLiteral("server");
    return record_.sourceVideoUrl.contains("quark") ? QStringLiteral("drive") : QStringLiteral("plain");
}

int DownloadRecordCard::countOf(DownloadStatus status) const {
    return int(std::ranges::count_if(
        record_.episodes, [status](const auto& episode) { return episode.second->status == status; }));
}

QString DownloadRecordCard::doneText() const {
    return QStringLiteral("%1/%2 已完成")
        .arg(countOf(DownloadStatus::completed))
        .arg(record_.episodes.size());
}

QString DownloadRecordCard::sizeText() const {
    qint64 bytes = 0;
    // Counts episodes in every state, also those that are unfinished.
    for (const auto& [number, episode] : record_.episodes)
        bytes += episode->totalBytes;
    return bytes > 0 ? formatDownloadSize(bytes) : QString();
}

double DownloadRecordCard::progress() const {
    double sum = 0;
    int known = 0;
    for (const auto& [number, episode] : record_.episodes) {
        // Episodes without a known progress do not pull the mean down: 0.2, 0.6 and an unknown one
        // give 0.4.
        if (episode->status != DownloadStatus::downloading || episode->progressPercent <= 0)
            continue;
        sum += episode->progressPercent;
        ++known;
    }
    return known > 0 ? sum / known : -1;
}

Task<> DownloadRecordCard::playOffline(int episodeNumber) {
    // The shared pointer keeps the episode alive across the wait below, even if it is deleted
    // meanwhile.
    const std::shared_ptr<DownloadEpisode> episode = downloads().findEpisode(recordId_, episodeNumber);
    if (!episode || episode->status != DownloadStatus::completed)
        co_return;
    // The player finds the copy by itself. Under its own address the episode has one place and one entry in
    // the history, wherever it is played, and still plays once the copy is deleted. A list would end it at
    // "#".
    QString address = episode->networkUrl;
    if (address.isEmpty() || address.contains('#')) {
        const QString file = co_await downloads().findCompletedLocalFile(recordId_, episodeNumber);
        address = toPlayableLocalUri(file);
    }
    // Reached with nothing only when the local file was tried as well.
    if (address.isEmpty()) {
        app<Notices>().showErrorToast(QStringLiteral("未找到可播放的离线文件"));
        co_return;
    }
    // An episode named like its record is the whole video and goes as a bare address. Others go as
    // name, "$" and address.
    const bool isWholeVideo = episode->episodeName == record_.title;
    const QVariantMap video{{"title", record_.title},
                            {"videoUrl", isWholeVideo ? address : episode->episodeName + '$' + address},
                            {"imageUrl", record_.coverUrl},
                            {"description", ""},
                            {"subtitle", episode->episodeName},
                            {"pageUrl", episode->pageUrl},
                            {"libraryRecord", jsonToVariant(record_.libraryRecord)}};
    app<Navigator>().show(QStringLiteral("VideoDetailPage"), {{"video", video}});
}

Task<bool> DownloadRecordCard::confirm(QString message) {
    return app<Notices>().confirmDeleting(QStringLiteral("确认删除"), message);
}

Task<> DownloadRecordCard::confirmDelete(int episodeNumber) {
    const auto episode = downloads().findEpisode(recordId_, episodeNumber);
    if (!episode)
        co_return;
    // The episode is needed beforehand only for its name; the deletion goes by record and number
    // once the answer has come.
    const bool isWanted = co_await confirm(QStringLiteral("确定要删除「%1」？").arg(episode->episodeName));
    if (isWanted)
        downloads().deleteEpisode(recordId_, episodeNumber);
}

Task<> DownloadRecordCard::confirmDeleteAll() {
    const bool isWanted = co_await confirm(QStringLiteral("确定要删除「%1」的所有下载？").arg(record_.title));
    if (isWanted)
        downloads().deleteRecord(recordId_);
}
