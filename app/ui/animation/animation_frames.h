#pragma once

#include <QImage>

#include <memory>

/// The pictures of a moving image of any format, each shown for its own time. Any thread may use it; reading
/// and rendering take long enough to belong on a worker.
class AnimationFrames {
public:
    /// Reads Lottie JSON, GIF, WebP, PNG, JPEG and BMP; throws a Failure for anything else, and for what
    /// would take too much memory. A still picture is one frame.
    static std::shared_ptr<AnimationFrames> fromBytes(const QByteArray& bytes);
    virtual ~AnimationFrames() = default;

    virtual QSize size() const = 0;
    virtual int count() const = 0;
    /// Milliseconds of one run.
    virtual int duration() const = 0;
    /// The frame to show so many milliseconds after the start.
    virtual int frameAt(int time) const = 0;
    /// A frame at about the given size, which has the proportions of size().
    virtual QImage render(int frame, QSize pixels) = 0;
};
