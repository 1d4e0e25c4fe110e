/*
 * Keeps a set of chosen episode indexes and turns each into a download wish. The states shown come
 * from the downloads controller, found by title and source address, and its changes are passed on
 * as this screen's own signal. Indexes count from 0, both in the set and in the wishes.
 */
#include "app/library/downloads/pages/download_episode_picker.h"

#include "app/core/notices.h"

void DownloadEpisodePicker::opened() {
    connect(&app<DownloadsController>(), &DownloadsController::changed, this,
            &DownloadEpisodePicker::changed);
    app<DownloadsController>().lookForFiles(DownloadsController::recordIdFor(title_, sourceVideoUrl_));
    emit changed();
}

std::optional<DownloadStatus> DownloadEpisodePicker::statusOf(int index) const {
    return app<DownloadsController>().episodeStatus(title_, sourceVideoUrl_, index);
}

// An index outside the list also ends in the fallback; index 0 without a name is shown as 第1集.
QString DownloadEpisodePicker::nameOf(int index) const {
    const QString name = episodes_.value(index).toMap().value("name").toString();
    return name.isEmpty() ? QStringLiteral("第%1集").arg(index + 1) : name;
}

// An episode the downloads do not know is free, as is one whose status is neither completed nor
// active.
QString DownloadEpisodePicker::stateOf(int index) const {
    const std::optional<DownloadStatus> status = statusOf(index);
    if (status == DownloadStatus::completed)
        return QStringLiteral("done");
    return status && isActive(*status) ? QStringLiteral("busy") : QStringLiteral("free");
}

void DownloadEpisodePicker::toggleEpisode(int index) {
    // erase tells how many it removed: 0 means the episode was not chosen yet, so it is added.
    if (selected_.erase(index) == 0)
        selected_.insert(index);
    emit changed();
}

void DownloadEpisodePicker::selectAll() {
    // An empty status also differs from completed, so episodes never downloaded are chosen too.
    for (int index = 0; index < int(episodes_.size()); ++index)
        if (statusOf(index) != DownloadStatus::completed)
            selected_.insert(index);
    emit changed();
}

void DownloadEpisodePicker::selectNone() {
    selected_.clear();
    emit changed();
}

void DownloadEpisodePicker::startDownloads() {
    auto& downloads = app<DownloadsController>();
    for (const int index : selected_) {
        const DownloadWish wish{.title = title_,
                                .sourceVideoUrl = sourceVideoUrl_,
                                .coverUrl = coverUrl_,
                                .libraryRecord = variantToJson(libraryRecord_),
                                .episodeNumber = index,
                                .episodeName = nameOf(index),
                                .url = episodes_.value(index).toMap().value("url").toString()};
        // The first call is for addresses that may be pages, the second for those that are the
        // video's own.
        needsResolving_ ? downloads.startEpisodeDownload(wish) : downloads.downloadEpisode(wish);
    }
    app<Notices>().showSnackBar(QStringLiteral("已添加 %1 集到下载队列").arg(selectedCount()));
}
