#pragma once

#include "app/core/screen.h"
#include "app/library/pages/video_facts.h"
#include "app/library/play_list.h"
#include "app/player/page/room_player_handle.h"
#include "app/player/video_page/watched_video.h"

/// One video of a source, a favourite, a finished download: what it is, its episodes, a player, and what can
/// be done with it. It opens where the person stopped.
class VideoDetailPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// {"title", "videoUrl", "imageUrl", "description", "subtitle"}: the record of the library. Set once. An
    /// episode that was found on a page of the web is known by its "pageUrl", too, and one that was
    /// downloaded has the "libraryRecord" of its whole video.
    Q_PROPERTY(QVariantMap video READ video WRITE setVideo NOTIFY opening)
    /// Given by the player of the page, once it is there.
    Q_PROPERTY(RoomPlayerHandle* player READ player WRITE setPlayer NOTIFY changed)

    Q_PROPERTY(QString title READ title NOTIFY opening)
    Q_PROPERTY(QString subtitle READ subtitle NOTIFY opening)
    Q_PROPERTY(QString imageUrl READ imageUrl NOTIFY opening)
    Q_PROPERTY(QVariantList episodes READ episodes NOTIFY opening)
    Q_PROPERTY(QVariantList factChips READ factChips NOTIFY opening)
    Q_PROPERTY(QString synopsis READ synopsis NOTIFY opening)
    /// Where the player begins: it switches episodes by itself then.
    Q_PROPERTY(QString startUrl READ startUrl NOTIFY opening)
    Q_PROPERTY(int startIndex READ startIndex NOTIFY opening)
    Q_PROPERTY(double startPosition READ startPosition NOTIFY opening)
    Q_PROPERTY(QString lastWatchedLine READ lastWatchedLine NOTIFY opening)
    /// A file of this machine: nobody else could open it.
    Q_PROPERTY(bool isLocal READ isLocal NOTIFY opening)

    Q_PROPERTY(int currentIndex READ currentIndex NOTIFY changed)
    Q_PROPERTY(QString currentEpisodeName READ currentEpisodeName NOTIFY changed)
    Q_PROPERTY(bool isCoverShown READ isCoverShown NOTIFY changed)
    Q_PROPERTY(WatchedVideo* watched READ watched CONSTANT)

public:
    const QVariantMap& video() const { return video_; }
    /// At once, not when the view is complete: its player begins before that.
    void setVideo(const QVariantMap& video);
    RoomPlayerHandle* player() const { return player_; }
    void setPlayer(RoomPlayerHandle* player);

    QString title() const { return text("title"); }
    QString subtitle() const { return text("subtitle"); }
    QString imageUrl() const { return text("imageUrl"); }
    QVariantList episodes() const;
    const QVariantList& factChips() const { return facts_.chips; }
    const QString& synopsis() const { return facts_.synopsis; }
    QString startUrl() const { return episodes_.empty() ? playText() : episodes_[size_t(startIndex_)].url; }
    int startIndex() const { return startIndex_; }
    double startPosition() const { return double(startPosition_.count()); }
    const QString& lastWatchedLine() const { return lastWatchedLine_; }
    bool isLocal() const;

    int currentIndex() const { return currentIndex_; }
    QString currentUrl() const {
        return episodes_.empty() ? playText() : episodes_[size_t(currentIndex_)].url;
    }
    QString currentEpisodeName() const;
    bool isCoverShown() const { return isCoverShown_; }
    WatchedVideo* watched() { return &watched_; }

    /// The cover goes; the player is told by the view.
    Q_INVOKABLE void startPlayback();
    Q_INVOKABLE void noteEpisode(int index);

    Q_INVOKABLE void playEpisode(int index) { switchToEpisode(index); }
    Q_INVOKABLE void favor() { toggleFavorite(); }
    Q_INVOKABLE void createRoom() { openCreateRoom(); }
    Q_INVOKABLE void importRoom() { openImportRoom(); }
    Q_INVOKABLE void openCastPicker();
    Q_INVOKABLE void openReviewComposer();
    Q_INVOKABLE void downloadVideo() { download(); }

    Task<> switchToEpisode(int index);
    Task<> toggleFavorite();
    Task<> openCreateRoom();
    Task<> openImportRoom();
    Task<> download();

signals:
    /// The page knows what it shows; this never changes afterwards.
    void opening();
    void changed();
    void episodeChanged();

private:
    void takeOverFromShorterList();
    void loadEpisodesAndProgress();
    void startAt(const Json& saved);
    /// By which other pages know the current episode.
    QString placeAddress() const;

    QString text(const char* key) const { return video_.value(QLatin1String(key)).toString(); }
    QString playText() const { return text("videoUrl"); }
    /// What favourites and history keep of it.
    Json record() const;
    Json recordOfDownload(Json whole) const;

    QVariantMap video_;
    QPointer<RoomPlayerHandle> player_;
    WatchedVideo watched_{*this};
    std::vector<Episode> episodes_;
    VideoFacts facts_;
    int startIndex_ = 0;
    int currentIndex_ = 0;
    milliseconds startPosition_{};
    QString lastWatchedLine_;
    bool isCoverShown_ = true;
};
