#pragma once

#include "app/sources/quark/quark_files.h"
#include "platform/async/turns.h"

/// What a folder's videos come to, for its card.
class QuarkFolderStats {
    Q_GADGET
    QML_ANONYMOUS
    /// The first video; one of a folder within when there is none here.
    Q_PROPERTY(QuarkEntry cover MEMBER cover CONSTANT)
    Q_PROPERTY(int videoCount MEMBER videoCount CONSTANT)
    /// "4K / 1080P".
    Q_PROPERTY(QString resolutionLabel MEMBER resolutionLabel CONSTANT)
    /// "12 集 · 9 小时 · 13.2 GB".
    Q_PROPERTY(QString summary READ summary CONSTANT)
    /// "雪国特快 S01E03", the last that was begun; empty when none was.
    Q_PROPERTY(QString lastWatched READ lastWatched CONSTANT)

public:
    QString summary() const;
    QString lastWatched() const;
    bool hasCover() const { return !cover.fid().isEmpty(); }

    QuarkEntry cover;
    int videoCount = 0;
    qint64 totalDuration = 0;
    double totalSize = 0;
    QString resolutionLabel;
    QuarkEntry lastWatchedEntry;
};
/// Of the folder's own videos, in any order.
QuarkFolderStats quarkFolderStatsOf(std::vector<Json> videos);

/// Reads each folder once, however many cards ask for it, until it is cleared, and only a few at once: a
/// drive takes a flood of questions for an attack. What failed is read again. App-wide.
class QuarkFolderStatsCache : public QObject {
    Q_OBJECT

public:
    explicit QuarkFolderStatsCache(QuarkFiles& files)
        : files_(files) {}

    Task<QuarkFolderStats> get(QString folderId);
    void clear() { known_.clear(); }

private:
    Task<QuarkFolderStats> read(QString folderId);
    Task<QuarkFolderStats> compute(QString folderId, int depth);

    QuarkFiles& files_;
    Turns turns_{4};
    std::map<QString, Task<QuarkFolderStats>> known_;
};
