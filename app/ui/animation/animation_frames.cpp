#include "app/ui/animation/animation_frames.h"

#include "app/ui/animation/frame_delays.h"
#include "app/ui/media/picture_cost.h"
#include "app/ui/media/picture_decoder.h"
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

/// What an animation may keep of its frames.
constexpr qint64 mostKeptBytes = 8 << 20;
/// What unpacks larger frames than this must not stay in memory, and all of them together may have so many.
constexpr qint64 mostPixelsAtHand = 2'500'000;
constexpr qint64 mostPixelsTogether = 400'000'000;
/// Of frames on the way to the one that is wanted.
constexpr qint64 mostPixelsAtOnce = 100'000'000;

qint64 areaOf(QSize size) { return qint64(size.width()) * size.height(); }

/// Unpacks a frame when it is wanted. When all of them are small enough as they are shown they are kept, and
/// what was needed to unpack them goes: a sticker may be 4,000 pixels wide.
class PictureFrames : public AnimationFrames {
public:
    explicit PictureFrames(const QByteArray& bytes)
        : bytes_(onlyWhatIsShown(bytes))
        , format_(pictureFormat(bytes, PictureWish::none)) {
        if (format_.isEmpty())
            return;
        rewind();
        const PictureCost cost = pictureCost(*reader_, bytes_);
        cost.check(PictureWish::none, true);
        isLarge_ = areaOf(cost.size) > mostPixelsAtHand;
        const auto turn = isLarge_ ? turnOfLargePicture() : std::unique_lock<std::mutex>();
        if (!readNext())
            return;
        size_ = image_.size();
        if (isLarge_)
            letGo();
        for (const int delay : frameDelays(bytes))
            ends_.push_back(duration() + delay);
        if (ends_.empty())
            ends_.push_back(100);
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
        // Graphics cards enlarge well and shrink badly.
        pixels = pixels.boundedTo(size_);
        if (isLarge_) {
            if (pixels != keptSize_)
                unpackAll(pixels);
            return kept_.empty() ? QImage() : kept_[std::min(size_t(frame), kept_.size() - 1)];
        }
        if (pixels != keptSize_) {
            keptSize_ = pixels;
            const bool isKept = areaOf(pixels) * 4 * count() <= mostKeptBytes;
            kept_.assign(isKept ? size_t(count()) : 0, QImage());
            missing_ = int(kept_.size());
        }
        if (!kept_.empty() && !kept_[size_t(frame)].isNull())
            return kept_[size_t(frame)];
        if (!reader_ || frame < current_)
            rewind();
        // A frame that lies far ahead is never reached when there are thousands: an earlier one is shown.
        for (qint64 read = 0; current_ < frame && read < mostPixelsAtOnce && readNext();
             read += areaOf(size_))
            keep();
        const QImage shown = kept_.empty() ? shrunk() : keep();
        if (!kept_.empty() && missing_ == 0)
            letGo();
        return shown;
    }

private:
    /// Only the first one where they are too many to be kept.
    void unpackAll(QSize pixels) {
        const auto turn = turnOfLargePicture();
        keptSize_ = pixels;
        kept_.clear();
        const bool areFew =
            areaOf(pixels) * 4 * count() <= mostKeptBytes && areaOf(size_) * count() <= mostPixelsTogether;
        rewind();
        while (kept_.size() < (areFew ? ends_.size() : 1) && readNext())
            kept_.push_back(shrunk());
        letGo();
    }
    void letGo() {
        reader_.reset();
        image_ = {};
    }
    void rewind() {
        reader_.reset();
        buffer_ = std::make_unique<QBuffer>(&bytes_);
        buffer_->open(QIODevice::ReadOnly);
        reader_ = std::make_unique<QImageReader>(buffer_.get(), format_);
        reader_->setAutoDetectImageFormat(false);
        current_ = -1;
    }
    bool readNext() {
        QImage next = reader_->read();
        if (next.isNull())
            return false;
        image_ = std::move(next);
        ++current_;
        return true;
    }
    QImage shrunk() const {
        return keptSize_ == size_ ? image_
                                  : image_.scaled(keptSize_, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    }
    QImage keep() {
        if (kept_.empty() || current_ < 0 || current_ >= count())
            return {};
        QImage& place = kept_[size_t(current_)];
        if (place.isNull()) {
            place = shrunk();
            --missing_;
        }
        return place;
    }

    QByteArray bytes_;
    QByteArray format_;
    std::unique_ptr<QBuffer> buffer_;
    std::unique_ptr<QImageReader> reader_;
    QImage image_;
    int current_ = -1;
    std::vector<int> ends_;
    QSize size_;
    /// The frames as they were last shown; none when that would be too much.
    std::vector<QImage> kept_;
    QSize keptSize_;
    int missing_ = 0;
    bool isLarge_ = false;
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
