#pragma once

#include <QImage>
#include <QSize>

#include <mutex>

/// How a picture is shown, in pixels of the screen.
struct PictureShape {
    /// The room it has; an empty size stands for that of the picture itself.
    QSize room;
    /// Fills the room and loses what is outside; else the whole picture fits into it.
    bool isCropped = true;
    /// Of its corners; half the shorter side makes it round.
    double radius = 0;

    bool operator==(const PictureShape&) const = default;
};

/// Whoever reads a large picture waits for this: several at once would take all the memory that there is.
std::unique_lock<std::mutex> turnOfLargePicture();

/// The bytes of a file that the person has chosen. Throws a Failure for what cannot be read, is no ordinary
/// file or is too large to be a picture. For worker threads.
QByteArray readPictureFile(const QString& path);
QString pictureTooLargeText();

/// Reads a picture at the size at which it is shown and rounds its corners, so that drawing it costs no more
/// than any other. One that was cut short is shown as far as it goes. Throws a Failure when the bytes are no
/// picture, or a huge one that nobody has chosen and that is only shown in its place. For worker threads.
QImage decodePicture(const QByteArray& bytes, const PictureShape& shape, bool isChosen = false);
