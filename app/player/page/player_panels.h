#pragma once

#include "app/player/page/player_playlist.h"

/// The panels that slide in from the right over the picture: episodes and settings, one at a time.
class PlayerPanels : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")
    Q_PROPERTY(bool isEpisodesOpen READ isEpisodesOpen NOTIFY changed)
    Q_PROPERTY(bool isSettingsOpen READ isSettingsOpen NOTIFY changed)
    /// 0 for playback, 1 for the picture, 2 for tracks; it outlives the panel.
    Q_PROPERTY(int settingsPage MEMBER settingsPage_ NOTIFY changed)

public:
    PlayerPanels(const PlayerParameters& host, const PlayerPlaylist& episodes)
        : host_(host)
        , episodes_(episodes) {}

    bool isEpisodesOpen() const { return open_ == Panel::episodes; }
    bool isSettingsOpen() const { return open_ == Panel::settings; }
    bool isOpen() const { return open_ != Panel::none; }

    Q_INVOKABLE void toggleSettingsPanel() { open(isSettingsOpen() ? Panel::none : Panel::settings); }
    Q_INVOKABLE void toggleEpisodePanel() {
        if (isEpisodesOpen() || (host_.allowEpisodeSwitch && episodes_.count() > 1))
            open(isEpisodesOpen() ? Panel::none : Panel::episodes);
    }
    /// False when none was open.
    Q_INVOKABLE bool close() {
        const bool wasOpen = isOpen();
        open(Panel::none);
        return wasOpen;
    }

signals:
    void changed();

private:
    enum class Panel { none, episodes, settings };

    void open(Panel panel) {
        open_ = panel;
        emit changed();
    }

    const PlayerParameters& host_;
    const PlayerPlaylist& episodes_;
    Panel open_ = Panel::none;
    int settingsPage_ = 0;
};
