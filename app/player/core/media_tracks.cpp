#include "app/player/core/media_tracks.h"

#include <QRegularExpression>

namespace {

/// What a person reads.
QString nameOf(const MediaTrack& track) { return track.title.isEmpty() ? track.language : track.title; }

} // namespace

std::vector<MediaTrack> mediaTracks(const QVariantList& all, TrackKind kind) {
    std::vector<MediaTrack> tracks;
    const QString type = kind == TrackKind::audio ? "audio" : "sub";
    bool hasNameless = false;
    for (const QVariant& item : all) {
        const QVariantMap track = item.toMap();
        if (track["type"] != type)
            continue;
        // A stream in several qualities brings the same sound with each of them.
        const bool isVariant = track["hls-bitrate"].toInt() > 0 && track["title"].toString().isEmpty() &&
                               track["lang"].toString().isEmpty();
        if (isVariant && std::exchange(hasNameless, true)) {
            if (track["selected"].toBool())
                tracks.back().id = track["id"].toString();
            continue;
        }
        tracks.push_back({.id = track["id"].toString(),
                          .title = track["title"].toString(),
                          .language = track["lang"].toString(),
                          .file = track["external-filename"].toString()});
    }
    return tracks;
}

bool hasPicture(const QVariantList& all) {
    return all.isEmpty() || std::any_of(all.begin(), all.end(), [](const QVariant& item) {
               const QVariantMap track = item.toMap();
               return track["type"] == "video" && !track["albumart"].toBool();
           });
}

QString firstSubtitles(const QVariantList& all) {
    constexpr auto anyCase = QRegularExpression::CaseInsensitiveOption;
    static const QRegularExpression chinese("^(zh|zho|chi|cmn)([-_]|$)", anyCase);
    static const QRegularExpression traditional("[-_](Hant|TW|HK|MO)([-_]|$)", anyCase);
    QString first = QStringLiteral("auto");
    int best = -1;
    for (const QVariant& item : all) {
        const QVariantMap track = item.toMap();
        const QString language = track["lang"].toString();
        const bool isChinese = chinese.match(language).hasMatch();
        // Many films call both "chi", and only their titles tell.
        const bool isTraditional =
            traditional.match(language).hasMatch() || track["title"].toString().contains(QChar(u'繁'));
        const int worth = (track["external"].toBool() ? 8 : 0) + (isChinese ? 2 : 0) +
                          (isChinese && !isTraditional ? 2 : 0) + (track["default"].toBool() ? 1 : 0);
        if (track["type"] != "sub" || track["forced"].toBool() || worth <= best)
            continue;
        best = worth;
        first = track["id"].toString();
    }
    return first;
}

void TrackChoices::remember(const QVariantList& all, TrackKind kind, const QString& id) {
    chosen_.erase(kind);
    if (id == "no")
        chosen_[kind] = {.id = id};
    for (const MediaTrack& track : mediaTracks(all, kind))
        if (track.id == id)
            chosen_[kind] = track;
}

QString TrackChoices::findIn(const QVariantList& all, TrackKind kind) const {
    const QString usual = kind == TrackKind::subtitles ? firstSubtitles(all) : QStringLiteral("auto");
    const auto chosen = chosen_.find(kind);
    if (chosen == chosen_.end())
        return usual;
    const MediaTrack& wanted = chosen->second;
    if (!wanted.isReal())
        return wanted.id;
    QString found = usual;
    int best = 0;
    for (const MediaTrack& track : mediaTracks(all, kind)) {
        // Films in segments may name their sounds by the language alone, each kind in its own way. Where several
        // are called the same, their order tells them apart.
        const bool isSame = track.title == wanted.title && track.language == wanted.language;
        const int likeness = isSame ? 2 + int(track.id == wanted.id) : int(nameOf(track) == nameOf(wanted));
        if (likeness > best) {
            best = likeness;
            found = track.id;
        }
    }
    return found;
}
