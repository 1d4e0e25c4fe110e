#pragma once

#include "app/player/page/player_opening.h"
#include "app/player/page/source_decisions.h"

/// What a player page plays: the host's single source, or its episodes and the switch between them. It
/// chooses the source, and PlayerOpening opens it.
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
    Q_PROPERTY(bool canPlayPrevious READ canPlayPrevious NOTIFY changed)
    /// The episode that is being switched to; -1 when none is.
    Q_PROPERTY(int targetIndex READ targetIndex NOTIFY changed)

public:
    PlayerPlaylist(PlayerPageContext& context, PlayerOpening& opening)
        : context_(context)
        , opening_(opening) {}

    /// Takes the host's list.
    void initPlaylist();
    Task<CoreChoice> chooseCore();

    bool isOn() const { return count_ > 0; }
    int count() const { return count_; }
    int currentIndex() const { return current_; }
    bool isSwitching() const { return target_.has_value(); }
    bool canPlayNext() const { return current_ + 1 < count() && !isSwitching(); }
    bool canPlayPrevious() const { return current_ > 0 && !isSwitching(); }
    int targetIndex() const { return target_.value_or(-1); }
    QString currentEpisodeLine() const;
    /// For lists: an episode without a name has its number.
    Q_INVOKABLE QString title(int index) const;
    Q_INVOKABLE QString description(int index) const;
    /// Empty outside the list.
    QString episodeName(int index) const;

    /// What goes wrong in any of these is told to the host, and the page shows it; they do not fail.

    /// The host's single source, or the current episode.
    Task<> openSource();
    Task<> playNextEpisode();
    Task<> playPreviousEpisode();
    Task<> jumpToEpisode(int index);
    /// Once more what did not open.
    Task<> retry();

signals:
    void changed();

private:
    MediaSource currentSource() const;
    Task<> switchTo(int index, QString failure);
    Task<> changeEpisode(int index);

    PlayerPageContext& context_;
    PlayerOpening& opening_;
    QVariantList episodes_;
    int count_ = 0;
    int current_ = 0;
    std::optional<int> target_;
    std::optional<int> failed_;
    int run_ = 0;
};
