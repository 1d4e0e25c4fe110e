#pragma once

#include "app/core/screen.h"
#include "app/library/downloads/downloads_controller.h"
#include "app/library/downloads/pages/download_episode_tile.h"
#include "app/ui/lists/steady_rows.h"

/// One downloaded video with its episodes. It follows what the downloads know of them.
class DownloadRecordCard : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString recordId MEMBER recordId_ REQUIRED)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString coverUrl READ coverUrl NOTIFY changed)
    /// "server", "drive" or "plain": what stands in for a cover.
    Q_PROPERTY(QString source READ source NOTIFY changed)
    Q_PROPERTY(QString doneText READ doneText NOTIFY changed)
    Q_PROPERTY(bool isDone READ isDone NOTIFY changed)
    /// Episodes that wait or are downloaded.
    Q_PROPERTY(int busyCount READ busyCount NOTIFY changed)
    Q_PROPERTY(QString sizeText READ sizeText NOTIFY changed)
    /// Of those that are downloaded, from 0 to 1; below 0 while nobody knows it.
    Q_PROPERTY(double progress READ progress NOTIFY changed)
    Q_PROPERTY(QAbstractListModel* episodes READ episodes CONSTANT)

public:
    const QString& title() const { return record_.title; }
    const QString& coverUrl() const { return record_.coverUrl; }
    QString source() const;
    QString doneText() const;
    bool isDone() const { return countOf(DownloadStatus::completed) == int(record_.episodes.size()); }
    int busyCount() const { return countOf(DownloadStatus::waiting) + countOf(DownloadStatus::downloading); }
    QString sizeText() const;
    double progress() const;
    QAbstractListModel* episodes() { return &episodes_; }

    Q_INVOKABLE void play(int episodeNumber) { playOffline(episodeNumber); }
    Q_INVOKABLE void pause(int episodeNumber) { downloads().pauseEpisode(record_.id, episodeNumber); }
    Q_INVOKABLE void resume(int episodeNumber) { downloads().resumeEpisode(record_.id, episodeNumber); }
    Q_INVOKABLE void remove(int episodeNumber) { confirmDelete(episodeNumber); }
    Q_INVOKABLE void pauseAll() { downloads().pauseRecord(record_.id); }
    Q_INVOKABLE void resumeAll() { downloads().resumeRecord(record_.id); }
    Q_INVOKABLE void removeAll() { confirmDeleteAll(); }

    Task<> playOffline(int episodeNumber);
    Task<> confirmDelete(int episodeNumber);
    Task<> confirmDeleteAll();

signals:
    void changed();

private:
    void opened() override;
    void refresh();
    DownloadsController& downloads() const { return app<DownloadsController>(); }
    int countOf(DownloadStatus status) const;
    Task<bool> confirm(QString message);

    QString recordId_;
    /// As it was last shown: it stays on screen while the card of a deleted one goes.
    DownloadRecord record_;
    /// Steady, so that whoever deletes by keyboard goes on at the next.
    SteadyRows<DownloadEpisodeTile> episodes_;
};
