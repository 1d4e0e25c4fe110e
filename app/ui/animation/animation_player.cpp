#include "app/ui/animation/animation_player.h"

#include "app/core/app_context.h"
#include "app/ui/media/picture_store.h"
#include "platform/text/log.h"

#include <QElapsedTimer>
#include <QFile>
#include <QQuickWindow>
#include <QSGImageNode>

namespace {

/// A frame that takes longer leaves the processor to the others for three times as long.
constexpr int heavyFrameMs = 20;

struct DrawnFrame {
    QImage image;
    qint64 milliseconds;
};

QByteArray fileContent(const QUrl& source) {
    QFile file(source.scheme() == u"qrc" ? u':' + source.path() : source.toLocalFile());
    if (!file.open(QIODevice::ReadOnly))
        throw Failure(file.errorString());
    return file.readAll();
}

bool isRemote(const QUrl& source) { return source.scheme() == u"http" || source.scheme() == u"https"; }

Task<std::shared_ptr<AnimationFrames>> readFrames(QUrl source, PictureStore* store, CancelToken cancel) {
    QByteArray fetched;
    if (store) {
        PictureRequest request{.source = source.toString(QUrl::FullyEncoded)};
        fetched = co_await store->bytes(std::move(request), cancel);
    }
    const bool isFetched = store;
    const auto read = [source, fetched, isFetched] {
        return AnimationFrames::fromBytes(isFetched ? fetched : fileContent(source));
    };
    co_return co_await inBackground(read);
}

} // namespace

/// Counts the time and the loops, in step with the frames of the window.
class AnimationPlayer::Ticker : public QAbstractAnimation {
public:
    explicit Ticker(AnimationPlayer& player)
        : player_(player) {}

    int duration() const override {
        return player_.frames_ && player_.speed_ > 0 ? int(player_.frames_->duration() / player_.speed_) : 0;
    }

protected:
    void updateCurrentTime(int time) override {
        if (player_.frames_ && state() == Running)
            player_.showFrame(player_.frames_->frameAt(int(time * player_.speed_)));
    }

private:
    AnimationPlayer& player_;
};

AnimationPlayer::AnimationPlayer(QQuickItem* parent)
    : QQuickItem(parent)
    , ticker_(std::make_unique<Ticker>(*this)) {
    setFlag(ItemHasContents);
    connect(this, &AnimationPlayer::sourceChanged, this, [this] {
        if (isComponentComplete())
            load();
    });
    for (auto signal : {&AnimationPlayer::playingChanged, &AnimationPlayer::stillChanged,
                        &AnimationPlayer::loopsChanged, &AnimationPlayer::speedChanged})
        connect(this, signal, this, &AnimationPlayer::updateRunning);
    connect(&sight_, &Sight::changed, this, &AnimationPlayer::updateRunning);
    sight_.watch(this);
    connect(this, &AnimationPlayer::fillModeChanged, this, &AnimationPlayer::draw);
    connect(this, &AnimationPlayer::fillModeChanged, this, &QQuickItem::update);
    connect(ticker_.get(), &QAbstractAnimation::finished, this, [this] {
        playing_ = false;
        emit playingChanged();
        emit finished();
    });
}

AnimationPlayer::~AnimationPlayer() {
    // A running QAbstractAnimation asks for its duration while it is destroyed.
    ticker_->stop();
}

void AnimationPlayer::componentComplete() {
    QQuickItem::componentComplete();
    if (!source_.isEmpty())
        load();
}

Task<> AnimationPlayer::load() {
    ticker_->stop();
    loading_.cancel();
    cancel_ = {};
    frames_.reset();
    image_ = {};
    imageSize_ = {};
    shownFrame_ = -1;
    update();
    setStatus(source_.isEmpty() ? Null : Loading);
    if (source_.isEmpty())
        co_return;
    try {
        PictureStore* store = isRemote(source_) ? &AppContext::of(this).get<PictureStore>() : nullptr;
        frames_ = co_await loading_(readFrames(source_, store, cancel_.token()));
    } catch (const Cancelled&) {
        co_return;
    } catch (const std::exception& error) {
        logLine(QStringLiteral("动画加载失败: ") + errorText(error));
        setStatus(Error);
        co_return;
    }
    setImplicitSize(frames_->size().width(), frames_->size().height());
    wantedFrame_ = 0;
    updateRunning();
    draw();
    setStatus(Ready);
}

void AnimationPlayer::setStatus(Status status) {
    if (status == status_)
        return;
    status_ = status;
    emit statusChanged();
}

void AnimationPlayer::itemChange(ItemChange change, const ItemChangeData& data) {
    if (change == ItemDevicePixelRatioHasChanged)
        draw();
    QQuickItem::itemChange(change, data);
}

void AnimationPlayer::updateRunning() {
    if (!frames_)
        return;
    if (still_)
        showFrame(frames_->count() / 2);
    const bool run = sight_.isSeen() && playing_ && !still_ && speed_ > 0 && frames_->count() > 1;
    ticker_->setLoopCount(loops_);
    if (run && ticker_->state() == QAbstractAnimation::Stopped)
        ticker_->start();
    else if (ticker_->state() != QAbstractAnimation::Stopped)
        ticker_->setPaused(!run);
}

void AnimationPlayer::showFrame(int frame) {
    wantedFrame_ = frame;
    if (!isRunning() || rest_.hasExpired())
        draw();
}

/// Draws until the screen shows what is wanted. Frames that come due meanwhile are skipped.
Task<> AnimationPlayer::draw() {
    if (drawing_)
        co_return;
    drawing_ = true;
    const Finally done(this, [this] { drawing_ = false; });
    while (frames_ && !pictureSize().isEmpty() &&
           (wantedFrame_ != shownFrame_ || pictureSize() != imageSize_)) {
        const auto frames = frames_;
        const int frame = wantedFrame_;
        const QSize size = pictureSize();
        const auto work = [frames, frame, size] {
            QElapsedTimer time;
            time.start();
            return DrawnFrame{frames->render(frame, size), time.elapsed()};
        };
        DrawnFrame drawn = co_await inBackground(work);
        if (frames != frames_)
            continue;
        image_ = std::move(drawn.image);
        imageSize_ = size;
        imageChanged_ = true;
        update();
        if (std::exchange(shownFrame_, frame) != frame)
            emit currentFrameChanged();
        if (drawn.milliseconds > heavyFrameMs && isRunning()) {
            rest_.setRemainingTime(3 * drawn.milliseconds);
            co_return;
        }
    }
}

void AnimationPlayer::geometryChange(const QRectF& now, const QRectF& before) {
    QQuickItem::geometryChange(now, before);
    update();
    draw();
}

/// Where the whole picture lies; cropped, it is larger than the item.
QRectF AnimationPlayer::pictureArea() const {
    const Qt::AspectRatioMode mode = fillMode_ == Stretch             ? Qt::IgnoreAspectRatio
                                     : fillMode_ == PreserveAspectFit ? Qt::KeepAspectRatio
                                                                      : Qt::KeepAspectRatioByExpanding;
    QRectF area({}, QSizeF(frames_->size()).scaled(size(), mode));
    area.moveCenter(boundingRect().center());
    return area;
}

QSize AnimationPlayer::pictureSize() const {
    const qreal pixelRatio = window() ? window()->effectiveDevicePixelRatio() : 1;
    const QSize pixels = (pictureArea().size() * pixelRatio).toSize();
    return frames_->size().scaled(pixels, Qt::KeepAspectRatioByExpanding);
}

QSGNode* AnimationPlayer::updatePaintNode(QSGNode* old, UpdatePaintNodeData*) {
    auto* node = static_cast<QSGImageNode*>(old);
    if (image_.isNull() || !frames_ || size().isEmpty()) {
        delete node;
        return nullptr;
    }
    if (!node || imageChanged_) {
        if (!node) {
            node = window()->createImageNode();
            node->setOwnsTexture(true);
            node->setFiltering(QSGTexture::Linear);
        }
        node->setTexture(window()->createTextureFromImage(image_, QQuickWindow::TextureHasAlphaChannel));
        imageChanged_ = false;
    }
    const QRectF area = pictureArea();
    const QRectF seen = area & boundingRect();
    const qreal x = image_.width() / area.width();
    const qreal y = image_.height() / area.height();
    node->setRect(seen);
    node->setSourceRect((seen.x() - area.x()) * x, (seen.y() - area.y()) * y, seen.width() * x,
                        seen.height() * y);
    return node;
}
