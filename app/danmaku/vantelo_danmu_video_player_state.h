#pragma once

#include "app/core/screen.h"
#include "app/danmaku/danmaku_layer.h"
#include "app/danmaku/danmaku_loader.h"

/// What keeps the comments in step with their player: which ones, whether they are shown, and what the
/// player's buttons say of them. VanteloDanmuVideoPlayer.qml connects it with the player.
class VanteloDanmuVideoPlayerState : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// The title of the video and the name of its episode.
    Q_PROPERTY(QStringList names READ names WRITE setNames NOTIFY namesChanged)
    Q_PROPERTY(DanmakuLayer* layer MEMBER layer_ NOTIFY layerChanged)
    Q_PROPERTY(bool isEnabled READ isEnabled NOTIFY changed)
    Q_PROPERTY(bool isLoading READ isLoading NOTIFY changed)
    Q_PROPERTY(QString statusText READ statusText NOTIFY changed)

public:
    ~VanteloDanmuVideoPlayerState() override;

    const QStringList& names() const { return names_; }
    void setNames(const QStringList& names);
    bool isEnabled() const;
    bool isLoading() const { return isLoading_; }
    const QString& statusText() const { return statusText_; }

    Q_INVOKABLE void toggle();
    /// How comments look, and the search for those of another episode.
    Q_INVOKABLE void openSettings();
    /// The video begins to play: nobody waits for comments before.
    Q_INVOKABLE void start();

    Task<std::vector<DanmakuWork>> search(QString keyword) { return loader_->search(keyword); }
    Task<std::vector<DanmakuEpisode>> episodes(QString workId) { return loader_->episodes(workId); }
    /// The person's own choice. Fails with a text for them.
    Task<> choose(DanmakuEpisode episode);

signals:
    void namesChanged();
    void layerChanged();
    void changed();

protected:
    void opened() override;

private:
    void onSettingsChanged();
    /// What was loaded, or is on its way, belongs to another video or server.
    void forget();
    Task<> load();
    void show(std::vector<DanmakuComment> comments);
    void setStatus(bool isLoading, const QString& text);

    QStringList names_;
    /// What the comments are looked for under.
    QString videoName_;
    QPointer<DanmakuLayer> layer_;
    DanmakuServerConfig server_;
    std::unique_ptr<DanmakuLoader> loader_;
    LatestRun newest_;
    bool isStarted_ = false;
    bool isLoading_ = false;
    QString statusText_;
};
