#pragma once

#include <QByteArray>
#include <QSize>

class QImageReader;

// The rule for every picture, whoever made it. Anybody can put one on a card that all see, and a file of a
// few kilobytes can unpack to gigabytes. So only common formats are read, of their files only what is shown,
// and what that takes is worked out from the head.

/// Who wants a picture decides what it may cost.
enum class PictureWish {
    /// Nobody: it comes with a page, and many others may.
    none,
    /// Somebody has opened this one.
    opened,
    /// It was chosen from the own disk.
    ownFile,
};

/// The name that the reader has for a file's format; none for those that are not read. Their libraries are
/// not even asked: some open files of this computer or unpack all to tell the size.
QByteArray pictureFormat(const QByteArray& file, PictureWish wish);
/// How long a side of an HEIC or AVIF may be: their library is told before it reads the head.
int longestSideOfPhoto(const QByteArray& file, PictureWish wish);
/// A PNG without its texts and profiles, of which a few kilobytes unpack to megabytes each.
QByteArray onlyWhatIsShown(const QByteArray& file);
/// Whether a file ends in the midst of its picture, as one that was copied in part does.
bool isCutShort(const QByteArray& file);

struct PictureCost {
    QSize size;
    /// Whether the reader can make it smaller while it reads; else it unpacks the whole picture.
    bool isReadInParts = false;
    /// Of memory, for the whole picture.
    double bytes = 0;
    /// Even when it is read in parts.
    bool takesForEver = false;

    /// Throws a Failure when that is too much. An animation is never read in parts.
    void check(PictureWish wish, bool isAnimation = false) const;
};
PictureCost pictureCost(const QImageReader& reader, const QByteArray& file);
