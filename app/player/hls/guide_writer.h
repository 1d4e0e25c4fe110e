#pragma once

#include "app/player/hls/film_part.h"

/// A sound that lies beside the picture, in as many parts.
struct FilmSound {
    HlsRendition about;
    std::vector<FilmPart> parts;
};

struct Film {
    std::vector<FilmPart> parts;
    /// In the same segments as the picture.
    std::optional<HlsRendition> ownSound;
    std::vector<FilmSound> sounds;
};

/// Writes what leads the player through one film.
class GuideWriter {
public:
    explicit GuideWriter(const QString& folder);

    /// Part by part, and in MP4 segment by segment. Gives the file.
    QString write(const Film& film);
    /// A path in the folder that nobody else has.
    QString newFile(const char* ending);

private:
    QString writePart(const FilmPart& part, std::optional<double> start);
    QString segments(const FilmPart& part, double start);
    QString save(const char* ending, const QByteArray& bytes);

    QString name_;
    int files_ = 0;
};

/// The address of a list with this quality and the film's sounds alone, where the player finds its way by
/// itself.
QString shortMaster(const HlsVariant& variant, const Film& film);
