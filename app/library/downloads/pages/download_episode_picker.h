#pragma once

#include "app/core/screen.h"
#include "app/library/downloads/downloads_controller.h"

#include <set>

/// Which episodes of a video are to be downloaded. `title` and `sourceVideoUrl` name the video, whose
/// episodes are {"name", "url"}.
class DownloadEpisodePicker : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString title MEMBER title_ REQUIRED)
    Q_PROPERTY(QString sourceVideoUrl MEMBER sourceVideoUrl_ REQUIRED)
    Q_PROPERTY(QString coverUrl MEMBER coverUrl_)
    /// What the page's favourites and history keep of the video.
    Q_PROPERTY(QVariantMap libraryRecord MEMBER libraryRecord_ REQUIRED)
    Q_PROPERTY(QVariantList episodes MEMBER episodes_ REQUIRED)
    /// Their addresses may be pages on which the video has to be found.
    Q_PROPERTY(bool needsResolving MEMBER needsResolving_)
    Q_PROPERTY(int selectedCount READ selectedCount NOTIFY changed)

public:
    int selectedCount() const { return int(selected_.size()); }

    Q_INVOKABLE QString nameOf(int index) const;
    /// "done", "busy" or "free": only a free one can be chosen.
    Q_INVOKABLE QString stateOf(int index) const;
    Q_INVOKABLE bool isSelected(int index) const { return selected_.contains(index); }

    Q_INVOKABLE void toggleEpisode(int index);
    Q_INVOKABLE void selectAll();
    Q_INVOKABLE void selectNone();
    Q_INVOKABLE void startDownloads();

signals:
    void changed();

private:
    void opened() override;
    std::optional<DownloadStatus> statusOf(int index) const;

    QString title_;
    QString sourceVideoUrl_;
    QString coverUrl_;
    QVariantMap libraryRecord_;
    QVariantList episodes_;
    bool needsResolving_ = false;
    std::set<int> selected_;
};
