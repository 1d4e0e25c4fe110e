#pragma once

#include "app/danmaku/vantelo_danmu_video_player_state.h"

/// The search for the comments of another episode, in the sheet of their settings. Owned by its view.
class DanmakuSearch : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(VanteloDanmuVideoPlayerState* video MEMBER video_ NOTIFY changed)
    /// DanmakuWork and, of the open one, DanmakuEpisode. They tell of themselves only, so that the rows that
    /// a keyboard is on stay.
    Q_PROPERTY(QVariantList works READ works NOTIFY worksChanged)
    /// The work whose episodes are shown; empty when none is.
    Q_PROPERTY(QString openWork MEMBER openWork_ NOTIFY changed)
    Q_PROPERTY(QVariantList episodes READ episodes NOTIFY episodesChanged)
    Q_PROPERTY(bool isBusy MEMBER isBusy_ NOTIFY changed)
    /// Why there is nothing to choose from.
    Q_PROPERTY(QString note MEMBER note_ NOTIFY changed)

public:
    QVariantList works() const;
    QVariantList episodes() const;

    Q_INVOKABLE void search(const QString& keyword) { find(keyword); }
    /// Shows the episodes of a work, or hides them again.
    Q_INVOKABLE void toggleWork(const QString& id) { openOrClose(id); }
    Q_INVOKABLE void choose(int index) { take(index); }

signals:
    void changed();
    void worksChanged();
    void episodesChanged();
    void chosen();

private:
    Task<> find(QString keyword);
    Task<> openOrClose(QString id);
    Task<> take(int index);
    void setWorks(std::vector<DanmakuWork> works);
    void setEpisodes(std::vector<DanmakuEpisode> episodes);
    void setBusy(bool isBusy, const QString& note = {});

    QPointer<VanteloDanmuVideoPlayerState> video_;
    std::vector<DanmakuWork> works_;
    QString openWork_;
    std::vector<DanmakuEpisode> episodes_;
    LatestRun newest_;
    bool isBusy_ = false;
    QString note_;
};
