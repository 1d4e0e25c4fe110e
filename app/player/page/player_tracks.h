#pragma once

#include "app/core/locale_notifier.h"
#include "app/player/page/player_subtitles.h"

/// The choice of sound and subtitles, as its menus and its page in the settings panel show it. A row is a
/// map: "id", "label" and "isChosen".
class PlayerTracks : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Part of a player")
    /// Whether the running player has a choice at all.
    Q_PROPERTY(bool isOffered READ isOffered NOTIFY changed)
    Q_PROPERTY(QVariantList audio READ audio NOTIFY changed)
    Q_PROPERTY(QVariantList subtitles READ subtitles NOTIFY changed)
    Q_PROPERTY(bool areSubtitlesShown READ areSubtitlesShown NOTIFY changed)

public:
    PlayerTracks(PlayerPageContext& context, PlayerSubtitles& external, const LocaleNotifier& language);

    bool isOffered() const { return context_.core->features().tracks; }
    QVariantList audio() const;
    QVariantList subtitles() const;
    bool areSubtitlesShown() const;

    Q_INVOKABLE void chooseAudio(const QString& id) { context_.core->selectAudioTrack(id); }
    /// A track of the media, or an external subtitle.
    Q_INVOKABLE void chooseSubtitle(const QString& id);

signals:
    void changed();

private:
    /// Title, language or number of a track.
    QString labelOf(const MediaTrack& track, const QString& kind) const;

    PlayerPageContext& context_;
    PlayerSubtitles& external_;
    const LocaleNotifier& language_;
};
