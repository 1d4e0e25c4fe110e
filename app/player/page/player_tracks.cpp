#include "app/player/page/player_tracks.h"

namespace {

const QString externalId = QStringLiteral("external:");

QVariantMap row(const QString& id, const QString& label, bool isChosen) {
    return {{"id", id}, {"label", label}, {"isChosen", isChosen}};
}

} // namespace

PlayerTracks::PlayerTracks(PlayerPageContext& context, PlayerSubtitles& external,
                           const LocaleNotifier& language)
    : context_(context)
    , external_(external)
    , language_(language) {
    connect(&external, &PlayerSubtitles::changed, this, &PlayerTracks::changed);
    connect(&language, &LocaleNotifier::changed, this, &PlayerTracks::changed);
}

QString PlayerTracks::labelOf(const MediaTrack& track, const QString& kind) const {
    if (track.id == "auto")
        return language_.text(QStringLiteral("自动"), QStringLiteral("Automatic"));
    if (track.id == "no")
        return language_.text(QStringLiteral("关闭"), QStringLiteral("Off"));
    if (!track.title.isEmpty())
        return track.title;
    return track.language.isEmpty() ? kind + ' ' + track.id : track.language;
}

QVariantList PlayerTracks::audio() const {
    const BasePlayerCore& core = *context_.core;
    const auto tracks = core.audioTracks();
    // "Off" alone is no choice.
    if (std::none_of(tracks.begin(), tracks.end(), [](const MediaTrack& track) { return track.isReal(); }))
        return {};
    const QString kind = language_.text(QStringLiteral("音轨"), QStringLiteral("Sound"));
    QVariantList rows;
    for (const MediaTrack& track : tracks)
        rows << row(track.id, labelOf(track, kind), track.id == core.currentAudioTrack());
    return rows;
}

QVariantList PlayerTracks::subtitles() const {
    const BasePlayerCore& core = *context_.core;
    const bool isInMedia = external_.selected() < 0;
    const QString kind = language_.text(QStringLiteral("字幕"), QStringLiteral("Subtitles"));
    QVariantList rows;
    bool isChoice = false;
    for (const MediaTrack& track : core.subtitleTracks()) {
        if (external_.isLoaded(track.file))
            continue;
        isChoice = isChoice || track.isReal();
        rows << row(track.id, labelOf(track, kind), isInMedia && track.id == core.currentSubtitleTrack());
    }
    const auto& entries = external_.entries();
    for (size_t i = 0; i < entries.size(); ++i) {
        if (entries[i].url.isEmpty())
            continue;
        isChoice = true;
        const MediaTrack named{
            .id = QString::number(i + 1), .title = entries[i].title, .language = entries[i].language};
        rows << row(externalId + QString::number(i), labelOf(named, kind), int(i) == external_.selected());
    }
    return isChoice ? rows : QVariantList();
}

bool PlayerTracks::areSubtitlesShown() const {
    const QString track = context_.core->currentSubtitleTrack();
    return external_.selected() >= 0 || (!track.isEmpty() && track != "no");
}

void PlayerTracks::chooseSubtitle(const QString& id) {
    if (id.startsWith(externalId)) {
        external_.select(id.mid(externalId.size()).toInt());
        return;
    }
    context_.core->selectSubtitleTrack(id);
    external_.deselect(id == "no");
}
