#include "app/ui/media/picture_item.h"

#include "app/core/app_context.h"
#include "app/ui/layout/rounded_texture_node.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QQuickWindow>
#include <QSGImageNode>
#include <QVariantAnimation>

namespace {

constexpr milliseconds firstPatience = 3s;
constexpr milliseconds mostPatience = 30s;

class CutPicture : public RoundedTextureNode {
public:
    explicit CutPicture(QSGTexture* texture)
        : texture_(texture) {}

    void show(const Outline& outline, QSizeF size, double pixel) {
        set(texture_.get(), outline, size, pixel);
    }

private:
    std::unique_ptr<QSGTexture> texture_;
};

} // namespace

PictureItem::PictureItem(QQuickItem* parent)
    : QQuickItem(parent) {
    setFlag(ItemHasContents);
    connect(this, &PictureItem::requestChanged, this, &PictureItem::polish);
}

void PictureItem::componentComplete() {
    QQuickItem::componentComplete();
    context_ = &AppContext::of(this);
    connect(&context_->get<PictureStore>(), &PictureStore::changed, this, &PictureItem::reload);
    polish();
}

void PictureItem::geometryChange(const QRectF& now, const QRectF& before) {
    QQuickItem::geometryChange(now, before);
    if (now.size() == before.size())
        return;
    polish();
    update();
}

void PictureItem::itemChange(ItemChange change, const ItemChangeData& data) {
    QQuickItem::itemChange(change, data);
    if (change == ItemSceneChange || change == ItemDevicePixelRatioHasChanged)
        polish();
    else if (change == ItemVisibleHasChanged && patience_ > 0ms && !nextTry_->isActive())
        tryAgain();
}

PictureRequest PictureItem::request() const {
    PictureRequest request{.source = source_,
                           .isChosenFile = isChosenFile_,
                           .cacheKey = cacheKey_,
                           .maxBytes = maxBytes_,
                           .mayChange = mayChange_};
    if (isFullSize_) {
        request.shape.isCropped = false;
    } else {
        const double scale = window()->effectiveDevicePixelRatio() / softness_;
        request.shape = {(size() * scale).toSize(), isCropped_, isCutWhenDrawn() ? 0 : radius_ * scale};
    }
    return request;
}

void PictureItem::updatePolish() {
    if (!isComponentComplete() || !window())
        return;
    const PictureRequest wanted = request();
    const bool isOther = wanted.source != asked_.source || wanted.isChosenFile != asked_.isChosenFile ||
                         wanted.cacheKey != asked_.cacheKey;
    if (isOther) {
        ++run_;
        isAsking_ = false;
        cancel_ = {};
        asked_ = {};
        patience_ = 0ms;
        clear(source_.isEmpty() ? Null : Loading);
    }
    const bool hasRoom = isFullSize_ || !wanted.shape.room.isEmpty();
    // While its size changes the picture stretches; the next size is read after the one under way.
    if (source_.isEmpty() || !hasRoom || isAsking_ || (!isOther && wanted.shape == asked_.shape))
        return;
    asked_ = wanted;
    load(wanted);
}

Task<> PictureItem::load(PictureRequest request) {
    const int run = ++run_;
    auto& store = context_->get<PictureStore>();
    const QImage kept = store.atHand(request);
    if (!kept.isNull()) {
        show(kept, false);
        co_return;
    }
    isAsking_ = true;
    try {
        for (auto header = headers_.cbegin(); header != headers_.cend(); ++header)
            request.headers.set(header.key(), header.value().toString());
        const Task<QImage> loading = store.load(std::move(request), cancel_.token());
        const QImage image = co_await loading;
        if (run == run_)
            show(image, status_ != Ready);
    } catch (const Cancelled&) {
        // Another picture has taken its place.
    } catch (const std::exception& error) {
        if (run == run_) {
            if (patience_ == 0ms)
                logLine(QStringLiteral("[RemoteImage] ") + redactAddress(asked_.source) + u' ' +
                        errorText(error));
            clear(Error);
            if (dynamic_cast<const PictureOutOfReach*>(&error))
                tryLater();
        }
    }
    if (run != run_)
        co_return;
    isAsking_ = false;
    polish();
}

/// The old picture stays until the new one is there.
void PictureItem::reload(const QString& name) {
    if (asked_.source.isEmpty() || asked_.name() != name)
        return;
    isAsking_ = false;
    load(asked_);
}

void PictureItem::tryLater() {
    patience_ = std::clamp(2 * patience_, firstPatience, mostPatience);
    if (!nextTry_)
        nextTry_ = std::make_unique<Timer>(context_->get<Clock>(), [this] { tryAgain(); });
    nextTry_->once(patience_);
}

void PictureItem::tryAgain() {
    // What nobody sees waits until somebody does.
    if (!isVisible() || !window() || isAsking_ || status_ != Error)
        return;
    asked_ = request();
    load(asked_);
}

void PictureItem::show(const QImage& image, bool fades) {
    patience_ = 0ms;
    image_ = image;
    isImageNew_ = true;
    if (!fades || fadeDuration_ <= 0) {
        setOpacityOfPicture(1);
    } else {
        auto* fade = new QVariantAnimation(this);
        fade->setStartValue(0.0);
        fade->setEndValue(1.0);
        fade->setDuration(fadeDuration_);
        connect(fade, &QVariantAnimation::valueChanged, this,
                [this](const QVariant& value) { setOpacityOfPicture(value.toDouble()); });
        fade_ = fade;
        setOpacityOfPicture(0);
        fade->start(QAbstractAnimation::DeleteWhenStopped);
    }
    setStatus(Ready);
    update();
}

void PictureItem::clear(Status status) {
    if (fade_)
        fade_->stop();
    image_ = {};
    isImageNew_ = true;
    setStatus(status);
    update();
}

void PictureItem::setStatus(Status status) {
    const bool wasShown = isShown();
    status_ = status;
    emit statusChanged();
    if (wasShown != isShown())
        emit isShownChanged();
}

void PictureItem::setOpacityOfPicture(double opacity) {
    const bool wasShown = isShown();
    opacity_ = opacity;
    update();
    if (wasShown != isShown())
        emit isShownChanged();
}

QRectF PictureItem::pictureArea() const {
    const QSizeF area = QSizeF(image_.size()).scaled(size(), Qt::KeepAspectRatio);
    // A cropped picture has the shape of the item, give or take a rounded pixel.
    if (isCropped_ && !isFullSize_)
        return boundingRect();
    return {QPointF((width() - area.width()) / 2, (height() - area.height()) / 2), area};
}

QSGNode* PictureItem::updatePaintNode(QSGNode* node, UpdatePaintNodeData*) {
    if (image_.isNull() || size().isEmpty()) {
        delete node;
        isImageNew_ = true;
        return nullptr;
    }
    auto* fade = node ? static_cast<QSGOpacityNode*>(node) : new QSGOpacityNode;
    if (!node || std::exchange(isImageNew_, false)) {
        isImageNew_ = false;
        delete fade->firstChild();
        // Without a graphics card the corners stay as they are.
        isCut_ = isCutWhenDrawn() &&
                 window()->rendererInterface()->graphicsApi() != QSGRendererInterface::Software;
        fade->appendChildNode(newPicture());
    }
    if (isCut_) {
        const double right = rightRadius_ < 0 ? radius_ : rightRadius_;
        static_cast<CutPicture*>(fade->firstChild())
            ->show(roundedOutline(boundingRect(), {radius_, right, radius_, right}, 0), size(),
                   1 / window()->effectiveDevicePixelRatio());
    } else {
        static_cast<QSGImageNode*>(fade->firstChild())->setRect(pictureArea());
    }
    fade->setOpacity(opacity_);
    return fade;
}

QSGNode* PictureItem::newPicture() const {
    QSGTexture* texture = window()->createTextureFromImage(image_, QQuickWindow::TextureCanUseAtlas);
    if (isCut_)
        return new CutPicture(texture);
    QSGImageNode* picture = window()->createImageNode();
    picture->setOwnsTexture(true);
    picture->setFiltering(QSGTexture::Linear);
    picture->setTexture(texture);
    picture->setSourceRect(QRectF({}, texture->textureSize()));
    return picture;
}
