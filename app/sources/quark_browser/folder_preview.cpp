/*
 * Loads the listing of the folder that is set and keeps what the preview shows of it. A new folder
 * first clears the old contents; the loaded listing and each choice of a version then pass through
 * arrange, which rebuilds the head and rows from them. It has to run before `changed` is emitted,
 * or QML would read the old ones.
 */
#include "app/sources/quark_browser/folder_preview.h"

#include "app/sources/quark/quark_drive_client.h"

void QuarkFolderPreview::setFolder(const QuarkEntry& folder) {
    // The same folder again loads nothing; load() is there for that.
    if (folder.fid() == folder_.fid())
        return;
    folder_ = folder;
    loading_.reset();
    contents_ = {};
    chosenVersion_.clear();
    arrange();
    emit folderChanged();
    load();
}

void QuarkFolderPreview::load() {
    loading_.run(app<QuarkDriveClient>().listFolder(folder_.fid()), [this](std::vector<Json> entries) {
        // Not the root, and in episode order whatever kind the folder turns out to be.
        contents_ = FolderContents(std::move(entries), false, true);
        arrange();
        emit changed();
    });
}

void QuarkFolderPreview::chooseVersion(const QString& fileId) {
    chosenVersion_ = fileId;
    arrange();
    emit changed();
}

QVariantList QuarkFolderPreview::seasons() const {
    return contents_.kind == QuarkFolderKind::seasons ? toVariants(contents_.seasons()) : QVariantList();
}

void QuarkFolderPreview::arrange() {
    // These limits cut only the rows. videoCount and roomVideos still go by all videos.
    constexpr qsizetype mostVideos = 60;
    constexpr qsizetype mostFolders = 30;
    head_ = folderPreviewOf(contents_, folder_.name(), chosenVersion_);
    if (contents_.kind == QuarkFolderKind::seasons)
        rows_.clear();
    else if (contents_.videos.empty())
        rows_ = toVariants(contents_.folders).mid(0, mostFolders);
    else
        rows_ = toVariants(contents_.videos).mid(0, mostVideos);
}

QVariantList QuarkFolderPreview::roomVideos() const {
    // A room gets one version of a film, but all the videos of any other folder.
    return areVersions() ? QVariantList{QVariant::fromValue(head().focus)} : toVariants(contents_.videos);
}

QString QuarkFolderPreview::roomLabel() const {
    if (areVersions())
        return head().focusLabel;
    return areEpisodes() || videoCount() <= 1 ? QStringLiteral("开房间一起看")
                                              : QStringLiteral("用全部 %1 个视频开房间").arg(videoCount());
}
