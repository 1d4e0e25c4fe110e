#pragma once

#include <QString>
#include <QVariant>

#include <vector>

/// One entry of a play list.
struct Episode {
    QString name;
    QString url;

    bool operator==(const Episode&) const = default;
};

/// A source describes a series in one text: "第1集$address#第2集$address", and several of them separated by
/// "$$$", of which the second is the one to play. A plain address has no episodes.
std::vector<Episode> parsePlayList(const QString& text);

/// The text of a series changes when it gains an episode: whether it is that of the older text, which begins
/// with the same address.
bool continuesSeries(const QString& playText, const QString& olderPlayText);
