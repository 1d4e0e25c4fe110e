#pragma once

#include "app/player/page/player_page_context.h"

/// The episodes of one player page and the switch between them.
class PlayerPlaylist : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")
    /// The page plays episodes, not one single source.
    Q_PROPERTY(bool isOn READ isOn NOTIFY changed)
    Q_PROPERTY(int count READ count NOTIFY changed)
    Q_PROPERTY(int currentIndex READ currentIndex NOTIFY changed)
    Q_PROPERTY(bool isSwitching READ isSwitching NOTIFY changed)
    /// "第 3 集 · 大结局"; empty when there is nothing to tell apart.
    Q_PROPERTY(QString episodeLine READ currentEpisodeLine NOTIFY changed)
    Q_PROPERTY(bool canPlayNext READ canPlayNext NOTIFY changed)

public:
    struct Episode {
        QString name;
        QString url;
        QString audioUrl;
    };
    using OpenEpisode = std::function<Task<>(int index)>;

    PlayerPlaylist(PlayerPageContext& context, OpenEpisode open)
        : context_(context)
        , open_(std::move(open)) {}

    /// Takes the host's list.
    void initPlaylist();

    bool isOn() const { return !episodes_.empty(); }
    int count() const { return int(episodes_.size()); }
    int currentIndex() const { return current_; }
    bool isSwitching() const { return target_.has_value(); }
    bool canPlayNext() const { return current_ + 1 < count() && !isSwitching(); }
    QString currentEpisodeLine() const;
    /// Null outside the list.
    const Episode* episode(int index) const;
    const Episode* currentEpisode() const { return episode(current_); }

    /// What goes wrong is told to the host, and the page shows it; these do not fail.
    Task<> playNextEpisode();
    Task<> playPreviousEpisode();
    Task<> jumpToEpisode(int index);

signals:
    void changed();

private:
    Task<> switchTo(int index, QString failure);
    Task<> changeEpisode(int index);

    PlayerPageContext& context_;
    OpenEpisode open_;
    std::vector<Episode> episodes_;
    int current_ = 0;
    std::optional<int> target_;
    int run_ = 0;
};
