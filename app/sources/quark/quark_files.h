#pragma once

#include "app/sources/quark/drive_entries.h"
#include "app/sources/quark/quark_session.h"

struct QuarkSearchResult {
    std::vector<Json> items;
    qint64 total = 0;
};

/// What lies in the person's drive. A part of `QuarkDriveClient`. Each list is complete or a failure: none
/// looks empty because the drive did not answer.
class QuarkFiles : public QObject {
    Q_OBJECT

public:
    explicit QuarkFiles(QuarkSession& session);

    /// Everything in a folder, folders first, then by name. "0" is the root.
    Task<std::vector<Json>> listFolder(QString folderId, int pageSize = 100);
    /// Asked for once in a sign-in.
    Task<Json> fileInfo(QString fileId);
    /// In the whole drive; pages count from 1.
    Task<QuarkSearchResult> search(QString text, int page);
    /// All videos of the drive, 50 a page, from 1. Sorted by "file_type:asc,updated_at:desc" and the like.
    Task<QuarkSearchResult> videoLibraryPage(int page, QString sort);
    /// The files that were played last, newest first, each with the device in "_device".
    Task<std::vector<Json>> recentPlays();
    /// The new folder's id.
    Task<QString> createFolder(QString parentId, QString name);

private:
    Task<QuarkSearchResult> folderPage(QString folderId, int page, int pageSize);

    QuarkSession& session_;
    QHash<QString, Json> known_;
};
