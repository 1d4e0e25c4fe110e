#include "app/player/page/player_tracks.h"

#include "app/player/page/player_text.h"

namespace {

const QString externalId = QStringLiteral("external:");

QVariantMap row(const QString& id, const QString& label, bool isChosen) {
    return {{"id", id}, {"label", label}, {"isChosen", isChosen}};
}

} // namespace

PlayerTracks::PlayerTracks(PlayerPageContext& context, PlayerSubtitles& external)
    : context_(context)
    , external_(external) {
    connect(&external, &PlayerSubtitles::changed, this, &PlayerTracks::changed);
}

QVariantList PlayerTracks::audio() const {
    const BasePlayerCore& core = *context_.core;
    const auto tracks = core.audioTracks();
    // "Off" alone is no choice.
    if (std::none_of(tracks.begin(), tracks.end(), [](const MediaTrack& track) { return track.isReal(); }))
        return {};
    QVariantList rows;
    for (const MediaTrack& track : tracks)
        rows << row(track.id, trackLabel(track, QStringLiteral("音轨")),
                    track.id == core.currentAudioTrack());
    return rows;
}

QVariantList PlayerTracks::subtitles() const {
    const BasePlayerCore& core = *context_.core;
    const bool isInMedia = external_.selected() < 0;
    QVariantList rows;
    bool isChoice = false;
    for (const MediaTrack& track : core.subtitleTracks()) {
        if (external_.isLoaded(track.file))
            continue;
        isChoice = isChoice || track.isReal();
        rows << row(track.id, trackLabel(track, QStringLiteral("字幕")),
                    isInMedia && track.id == core.currentSubtitleTrack());
    }
    const auto& entries = external_.entries();
    for (size_t i = 0; i < entries.size(); ++i) {
        if (entries[i].url.isEmpty())
            continue;
        isChoice = true;
        const MediaTrack named{
            .id = QString::number(i + 1), .title = entries[i].title, .language = entries[i].language};
        rows << row(externalId + QString::number(i), trackLabel(named, QStringLiteral("字幕")),
                    int(i) == external_.selected());
    }
    return isChoice ? rows : QVariantList();
}

void PlayerTracks::chooseSubtitle(const QString& id) {
    if (id.startsWith(externalId)) {
        external_.select(id.mid(externalId.size()).toInt());
        return;
    }
    context_.core->selectSubtitleTrack(id);
    external_.deselect();
}
