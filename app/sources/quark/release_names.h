#pragma once

#include <QRegularExpression>
#include <QString>
#include <QStringList>

#include <optional>

/// Files and folders are named by those who release them: a title among ranks, groups in brackets, years,
/// qualities, languages and sizes. These read such names for people. Pure; none of them fails.

struct ParsedMediaTitle {
    /// The title alone when `isCleanTitle`, else the whole name.
    QString title;
    bool isCleanTitle = false;
    /// "4K", "HDR", "蓝光" …
    QStringList tags;
    std::optional<int> year;
    std::optional<int> episodeCount;
    std::optional<int> seasonCount;
    std::optional<int> partCount;
    /// "45.2 GB"; empty when the name tells none.
    QString sizeLabel;

    /// "12 集", "2 季", "3 部", else the first tag; empty when there is none.
    QString countLabel() const;
};
ParsedMediaTitle parseMediaTitle(const QString& name);

struct EpisodeLabel {
    /// False when the label is little more than the name itself.
    bool hasTitle = false;
    /// "Some Show S01E03", "雪国特快 第05话".
    QString label;
};
/// `fallbackTitle` is the name of the folder, for files that are only numbered.
EpisodeLabel formatEpisodeLabel(const QString& fileName, const QString& fallbackTitle = {});

struct VersionTags {
    /// Source, codec, sound.
    QStringList tags;
    /// "4K 国语".
    QString label;
};
/// What sets one file apart from other versions of the same title.
VersionTags describeVersionTags(const QString& fileName);

struct SeasonEpisode {
    std::optional<int> season;
    std::optional<int> episode;
};
SeasonEpisode parseSeasonEpisode(const QString& fileName);

/// A name with its place in a series, read once for sorting.
struct NumberedName {
    SeasonEpisode number;
    QString name;
};
NumberedName numberedName(const QString& fileName);
/// Negative when the first comes first: by season, then by episode; those without one come last, by name.
int compareEpisodes(const NumberedName& one, const NumberedName& other);
