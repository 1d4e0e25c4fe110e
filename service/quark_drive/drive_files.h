#pragma once

#include <QHash>
#include <QJsonObject>
#include <QList>

/// What lies in somebody's cloud drive: folders, films, subtitles and pictures, named as people name them.
class DriveFiles {
public:
    struct File {
        QString fid;
        QString parent;
        QString name;
        bool isFolder = false;
        qint64 size = 0;
        /// Seconds; 0 for what is no video.
        int duration = 0;
        int playedSeconds = 0;
        qint64 playedAt = 0;
        qint64 updatedAt = 0;
        /// Name of a picture of the service: "city".
        QString cover;
        /// The best quality that the drive has of it.
        QString quality;
    };

    /// The demo's drive. A folder called "五千集" has as many films.
    DriveFiles();

    const File* find(const QString& fid) const;
    /// Folders first, then by name.
    QList<File> in(const QString& folder) const;
    QList<File> search(const QString& text) const;
    QList<File> videos() const;

    QString addFolder(const QString& parent, const QString& name);
    /// With all that it holds. Gives the new id.
    QString copy(const QString& fid, const QString& folder);

    /// As the drive tells of it. Pictures have their addresses at `origin`.
    QJsonObject entry(const File& file, const QString& origin) const;

private:
    File& add(const QString& parent, const QString& name);
    File& addVideo(const QString& parent, const QString& name, const char* cover, const char* quality,
                   int minutes);

    QList<File> files_;
    QHash<QString, qsizetype> places_;
    QHash<QString, QList<qsizetype>> children_;
};

/// The qualities of a film, best first, down from the best that the drive has of it.
QStringList qualitiesOf(const DriveFiles::File& file);
