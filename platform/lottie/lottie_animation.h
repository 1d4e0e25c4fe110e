#pragma once

#include <QImage>

#include <memory>
#include <mutex>

namespace rlottie {
class Animation;
}

/// A vector animation in the Lottie JSON format. Animations come from strangers too: one that would crash
/// or stall the drawing library is refused, and none can show a local file. Any thread may use it.
class LottieAnimation {
public:
    /// Null when the bytes are no animation, or one that is refused.
    static std::shared_ptr<LottieAnimation> fromBytes(const QByteArray& json);
    ~LottieAnimation();

    int frameCount() const { return frameCount_; }
    double frameRate() const { return frameRate_; }
    QSize size() const { return size_; }

    /// Frame 0 to frameCount() - 1 in premultiplied ARGB, fitted into the given size and centred.
    QImage render(int frame, QSize pixels) const;

private:
    explicit LottieAnimation(std::unique_ptr<rlottie::Animation> animation);

    std::unique_ptr<rlottie::Animation> animation_;
    int frameCount_;
    double frameRate_;
    QSize size_;
    mutable std::mutex drawing_; // the library draws one frame of an animation at a time
};
