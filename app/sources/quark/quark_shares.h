#pragma once

#include "app/sources/quark/quark_files.h"
#include "app/sources/quark/quark_playback.h"
#include "app/sources/quark/share_links.h"

struct QuarkBatchSaveResult {
    int savedCount = 0;
    int failedCount = 0;
    /// The folder that received them; empty when there is none.
    QString folderId;
    QString folderName;
    /// From the drive's root: "kivora/剧集".
    QString folderPath;
};

/// What others share, and saving it into the person's own drive: below the folder "kivora", in folders named
/// as in the share. A part of `QuarkDriveClient`.
class QuarkShares : public QObject {
    Q_OBJECT

public:
    QuarkShares(QuarkSession& session, QuarkFiles& files, QuarkPlayback& playback, Clock& clock);

    /// All that a link shares, its folders read too. Fails with the drive's words when it cannot be read.
    Task<QuarkShareContents> shareContents(QString link, QString passcode);

    struct Saved {
        /// Of the copy.
        QString fileId;
        QString folderId;
    };
    /// A file or folder of a share.
    Task<Saved> saveShareFile(QuarkShareFileRecord file);
    /// One after the other; those that fail are counted.
    Task<QuarkBatchSaveResult> saveShareFiles(std::vector<Json> items);

    struct Playable {
        Saved saved;
        QuarkPlayInfo play;
    };
    Task<Playable> saveShareAndPlay(QuarkShareFileRecord file);

private:
    struct Token {
        QString text;
        QString passcode;
    };

    /// Of a share that was opened; another pass code asks for a new one.
    Task<QString> tokenOf(QString shareId, QString passcode = {});
    /// Asks with the share's token, and once more with a new one when the drive no longer takes it.
    Task<Json> askWithToken(QString shareId, std::function<Task<Json>(QString token)> question);
    Task<std::vector<Json>> listFolder(QString shareId, QString folderId);

    Task<QString> folderForPath(QString path);
    Task<QString> saveInto(QString folderId, QuarkShareFileRecord file);
    Task<QString> copyMadeBy(QString taskId);
    /// Only a complete listing can say so.
    Task<bool> isMissing(QString fileId, QString folderId);

    QuarkSession& session_;
    QuarkFiles& files_;
    QuarkPlayback& playback_;
    Clock& clock_;
    QHash<QString, Token> tokens_;
    /// The ids of folders by their paths.
    QHash<QString, QString> folders_;
};
