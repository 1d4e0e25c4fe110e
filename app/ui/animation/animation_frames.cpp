#include "app/ui/animation/animation_frames.h"

#include "platform/async/failure.h"
#include "platform/lottie/lottie_animation.h"

#include <QBuffer>
#include <QImageReader>

#include <mutex>

namespace {

class LottieFrames : public AnimationFrames {
public:
    explicit LottieFrames(std::shared_ptr<LottieAnimation> animation)
        : animation_(std::move(animation)) {}

    QSize size() const override { return animation_->size(); }
    int count() const override { return animation_->frameCount(); }
    int duration() const override { return int(count() * 1000 / animation_->frameRate()); }
    int frameAt(int time) const override {
        return std::min(int(time * animation_->frameRate() / 1000), count() - 1);
    }
    QImage render(int frame, QSize pixels) override { return animation_->render(frame, pixels); }

private:
    std::shared_ptr<LottieAnimation> animation_;
};

/// Keeps the file and the picture in hand only: a long GIF would fill the memory once unpacked.
class PictureFrames : public AnimationFrames {
public:
    explicit PictureFrames(const QByteArray& bytes)
        : bytes_(bytes) {
        rewind();
        while (readNext()) {
            // Files ask for no delay and mean "as usual", which everywhere is a tenth of a second.
            const int delay = reader_->nextImageDelay();
            ends_.push_back(duration() + (delay > 10 ? delay : 100));
            size_ = image_.size();
        }
        rewind();
    }

    QSize size() const override { return size_; }
    int count() const override { return int(ends_.size()); }
    int duration() const override { return ends_.empty() ? 0 : ends_.back(); }
    int frameAt(int time) const override {
        const auto frame = std::upper_bound(ends_.begin(), ends_.end(), time) - ends_.begin();
        return std::min(int(frame), count() - 1);
    }
    QImage render(int frame, QSize pixels) override {
        const std::lock_guard lock(reading_);
        if (frame < current_)
            rewind();
        while (current_ < frame && readNext()) {
        }
        // Graphics cards enlarge well and shrink badly.
        return pixels.width() < size_.width()
                   ? image_.scaled(pixels, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                   : image_;
    }

private:
    void rewind() {
        reader_.reset();
        buffer_ = std::make_unique<QBuffer>(&bytes_);
        buffer_->open(QIODevice::ReadOnly);
        reader_ = std::make_unique<QImageReader>(buffer_.get());
        current_ = -1;
    }
    bool readNext() {
        // Other formats, SVG among them, may refer to files of this computer.
        static const QList<QByteArray> known = {"gif", "webp", "png", "jpeg"};
        if (current_ < 0 && !known.contains(reader_->format()))
            return false;
        QImage next = reader_->read();
        if (next.isNull())
            return false;
        image_ = std::move(next);
        ++current_;
        return true;
    }

    QByteArray bytes_;
    std::unique_ptr<QBuffer> buffer_;
    std::unique_ptr<QImageReader> reader_;
    QImage image_;
    int current_ = -1;
    std::vector<int> ends_;
    QSize size_;
    std::mutex reading_;
};

} // namespace

std::shared_ptr<AnimationFrames> AnimationFrames::fromBytes(const QByteArray& bytes) {
    if (auto lottie = LottieAnimation::fromBytes(bytes))
        return std::make_shared<LottieFrames>(std::move(lottie));
    auto pictures = std::make_shared<PictureFrames>(bytes);
    if (pictures->count() == 0)
        throw Failure(QStringLiteral("无法识别的动画文件"));
    return pictures;
}
