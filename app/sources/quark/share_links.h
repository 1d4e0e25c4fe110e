#pragma once

#include "platform/text/json.h"

#include <vector>

/// A link to what somebody shares, taken apart.
struct QuarkShareRef {
    QString shareId;
    /// "0" for all of the share.
    QString folderId;
    QString passcode;
};
/// None for a link that leads to no share. `webOrigins` are where the drive's pages stand. A pass code that
/// is given counts before one in the link.
std::optional<QuarkShareRef> parseQuarkShareLink(const QStringList& webOrigins, const QString& link,
                                                 const QString& passcode = {});

/// A file of a share, with all that it takes to save it.
struct QuarkShareFileRecord {
    QString fid;
    QString fileName;
    QString fileToken;
    QString shareId;
    QString folderPath;

    static QuarkShareFileRecord fromEntry(const Json& entry);
};

/// What a share holds. An item is the drive's entry with "folder_path" (the names of the folders above it),
/// "shareId" and "fileToken"; a video has the name of its sub-titles in "subtitle".
struct QuarkShareContents {
    std::vector<Json> items;
    std::vector<QuarkShareFileRecord> videos;
    std::vector<QuarkShareFileRecord> subtitles;
};

/// Shares tell what is a folder in several ways.
bool isFolderEntry(const Json& entry);
bool isShareVideo(const Json& entry);
bool isShareSubtitle(const Json& entry);
/// Lower case, without the dot.
QString quarkNameExtension(const QString& fileName);

/// "a/b" of " a \ . \ b ".
QString normalizeDriveRelativePath(const QString& path);

/// Writes "subtitle" into the videos: the file whose name has the longest run of characters in common. Takes
/// its time with hundreds of them, so leave it to a worker.
QuarkShareContents withMatchedSubtitles(QuarkShareContents contents);
int longestCommonSubstringLength(const QString& one, const QString& other);
