#pragma once

#include "platform/clock/clock.h"
#include "platform/text/json.h"

#include <QQmlEngine>

#include <vector>

/// A file or folder as the drive tells of it: its own JSON object, passed on unchanged. These read it; what
/// is missing counts as empty or 0.

QString quarkFileId(const Json& entry);
QString quarkFileName(const Json& entry);
bool isQuarkFolder(const Json& entry);
bool isQuarkVideoEntry(const Json& entry);
/// Whether the player opens it from its folder: goes by the name's ending.
bool isPlayableName(const QString& fileName);
/// Seconds.
qint64 quarkFileDuration(const Json& entry);
/// Where the person stopped, on whatever device, in seconds.
qint64 quarkLastPlayTime(const Json& entry);
/// When that was; none when the drive does not know.
std::optional<QDateTime> quarkLastPlayedAt(const Json& entry);
/// From 0 to 1.
double quarkWatchProgress(const Json& entry);
bool isQuarkEntryWatched(const Json& entry);
bool isQuarkEntryInProgress(const Json& entry);
/// "4K", "1080P", "720P" or empty.
QString quarkResolutionLabel(const Json& entry);
bool isDolbyVision(const Json& entry);
/// Empty when there is no picture.
QString quarkThumbnailUrl(const Json& entry);

enum class QuarkFileKind { subtitle, image, torrent, archive, other };
QuarkFileKind quarkFileKind(const QString& fileName);
/// The icon of that kind.
QString quarkFileKindIcon(const QString& fileName);

/// By season, then by episode, then by name.
int compareQuarkEpisodes(const Json& one, const Json& other);
/// The same for whole folders: it reads each name once.
void sortQuarkEpisodes(std::vector<Json>& entries);

/// An entry for lists and their rows in QML, which show what it says. Cheap to copy; a row asks only for what
/// it shows.
class QuarkEntry {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString fid READ fid CONSTANT)
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(bool isFolder READ isFolder CONSTANT)
    Q_PROPERTY(bool isVideo READ isVideo CONSTANT)
    Q_PROPERTY(bool isPlayable READ isPlayable CONSTANT)
    Q_PROPERTY(QString thumbnailUrl READ thumbnailUrl CONSTANT)
    Q_PROPERTY(double progress READ progress CONSTANT)
    Q_PROPERTY(bool isWatched READ isWatched CONSTANT)
    /// The title that people know it by: without the release's notes, with the number of an episode.
    Q_PROPERTY(QString title READ title CONSTANT)
    /// "12 集", for a folder whose name tells.
    Q_PROPERTY(QString countLabel READ countLabel CONSTANT)
    /// `countLabel` and what else the folder's name tells: "4K", "HDR".
    Q_PROPERTY(QStringList labels READ labels CONSTANT)
    /// What sets this file apart from others of the same title: "4K 国语", and "REMUX · 全景声 · 1:52:00".
    Q_PROPERTY(QString versionLabel READ versionLabel CONSTANT)
    Q_PROPERTY(QString versionMeta READ versionMeta CONSTANT)
    Q_PROPERTY(QString size READ size CONSTANT)
    /// How much is in a folder; empty when that is not known.
    Q_PROPERTY(QString itemCount READ itemCount CONSTANT)
    /// What stands below the title: "看到 45% · 1080P · 1.20 GB", "12 项 · 3月5日".
    Q_PROPERTY(QString meta READ meta CONSTANT)
    /// "45:07" on a video.
    Q_PROPERTY(QString clock READ clock CONSTANT)
    Q_PROPERTY(QString iconName READ iconName CONSTANT)

public:
    QuarkEntry() = default;
    explicit QuarkEntry(Json record)
        : record_(std::make_shared<const Json>(std::move(record))) {}

    friend bool operator==(const QuarkEntry& one, const QuarkEntry& other) {
        return one.record_ == other.record_;
    }

    const Json& record() const {
        static const Json none;
        return record_ ? *record_ : none;
    }
    QString fid() const { return quarkFileId(record()); }
    QString name() const { return quarkFileName(record()); }
    bool isFolder() const { return isQuarkFolder(record()); }
    bool isVideo() const { return isQuarkVideoEntry(record()); }
    bool isPlayable() const { return !isFolder() && isPlayableName(name()); }
    QString thumbnailUrl() const { return quarkThumbnailUrl(record()); }
    double progress() const { return quarkWatchProgress(record()); }
    bool isWatched() const { return isQuarkEntryWatched(record()); }
    QString title() const;
    QString countLabel() const;
    QStringList labels() const;
    QString versionLabel() const;
    QString versionMeta() const;
    QString size() const;
    QString itemCount() const;
    QString meta() const;
    QString clock() const;
    QString iconName() const;
    /// "07", by the name of the episode, else by its place among the others.
    Q_INVOKABLE QString labelAt(int place) const;

private:
    std::shared_ptr<const Json> record_;
};
