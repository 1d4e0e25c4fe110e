#include "app/danmaku/flying_text_layer.h"

#include <QGuiApplication>
#include <QQuickWindow>
#include <QSGGeometryNode>
#include <QSGTextureMaterial>
#include <QScreen>

namespace {

/// From this size on a picture has room for texts as they are.
constexpr QSizeF largePicture(720, 400);
constexpr double leastTextSize = 13;

/// The part of a layer's height that texts may use now.
struct FreeHeight {
    double from = 0;
    double to = 0;
};

/// One sheet on the render thread: its texture, and a rectangle for each text, all drawn at once.
class SheetNode : public QSGGeometryNode {
public:
    SheetNode(QQuickWindow& window, const TextSheet& drawn, int run)
        : run(run)
        , texture_(window.createTextureFromImage(drawn.image))
        , corners_(QSGGeometry::defaultAttributes_TexturedPoint2D(), int(4 * drawn.places.size()),
                   int(6 * drawn.places.size()), QSGGeometry::UnsignedIntType) {
        texture_->setFiltering(QSGTexture::Linear);
        material_.setTexture(texture_.get());
        corners_.setDrawingMode(QSGGeometry::DrawTriangles);
        corners_.setVertexDataPattern(QSGGeometry::StreamPattern);
        quint32* corner = corners_.indexDataAsUInt();
        for (quint32 first = 0; first < 4 * drawn.places.size(); first += 4)
            for (const quint32 next : {0, 1, 2, 2, 1, 3})
                *corner++ = first + next;
        setGeometry(&corners_);
        setMaterial(&material_);
    }

    void move(const std::vector<FlyingText>& texts, const TextSheet& drawn, double now, double width,
              FreeHeight free) {
        const QSizeF image = drawn.image.size();
        QSGGeometry::TexturedPoint2D* corner = corners_.vertexDataAsTexturedPoint2D();
        for (size_t index = 0; index < texts.size(); ++index) {
            const FlyingText& text = texts[index];
            const auto& [source, size] = drawn.places[index];
            // One that is not on its way has no extent.
            QRectF place;
            if (text.flies(now) && text.y >= free.from && text.y + size.height() <= free.to)
                place = QRectF({text.x(now, width, size.width()), text.y}, size);
            for (const bool isLower : {false, true})
                for (const bool isRight : {false, true})
                    corner++->set(float(isRight ? place.right() : place.left()),
                                  float(isLower ? place.bottom() : place.top()),
                                  float((isRight ? source.right() : source.left()) / image.width()),
                                  float((isLower ? source.bottom() : source.top()) / image.height()));
        }
        markDirty(DirtyGeometry);
    }

    const int run;

private:
    std::unique_ptr<QSGTexture> texture_;
    QSGGeometry corners_;
    QSGTextureMaterial material_;
};

/// What stands over the picture.
struct LayerNode : QSGNode {
    std::map<std::pair<int, int>, SheetNode*> sheets;
};

} // namespace

FlyingTextLayer::FlyingTextLayer(QQuickItem* parent)
    : QQuickItem(parent) {
    setFlag(ItemHasContents);
    setClip(true);
}

void FlyingTextLayer::addSheet(int id, std::vector<FlyingText> texts, const TextLook& look) {
    const Key key(generation_, id);
    const int run = ++runs_;
    sheets_[key] = {std::move(texts), {}, run};
    draw(key, run, look);
}

bool FlyingTextLayer::hasSheet(int id) const { return sheets_.contains({generation_, id}); }

void FlyingTextLayer::removeSheets(const std::function<bool(int id)>& isDone) {
    std::erase_if(sheets_, [&](const auto& sheet) {
        return sheet.first.first == generation_ && isDone(sheet.first.second);
    });
}

Task<> FlyingTextLayer::draw(Key key, int run, TextLook look) {
    const double scale = window() ? window()->effectiveDevicePixelRatio() : 1;
    const QFont font = QGuiApplication::font();
    const Task<TextSheet> drawing = inBackground(
        [texts = sheets_[key].texts, font, look, scale] { return drawTexts(texts, font, look, scale); });
    TextSheet drawn = co_await drawing;
    const auto sheet = sheets_.find(key);
    if (sheet == sheets_.end() || sheet->second.run != run)
        co_return;
    sheet->second.drawn = std::move(drawn);
    showNewest();
    wake();
}

void FlyingTextLayer::showNewest() {
    if (shownGeneration_ == generation_)
        return;
    for (auto sheet = sheets_.lower_bound({generation_, std::numeric_limits<int>::min()});
         sheet != sheets_.end(); ++sheet)
        if (sheet->second.drawn.image.isNull())
            return;
    shownGeneration_ = generation_;
    std::erase_if(sheets_, [&](const auto& sheet) { return sheet.first.first < generation_; });
}

double FlyingTextLayer::fittingTextSize(double size) const {
    const double share = std::min({width() / largePicture.width(), height() / largePicture.height(), 1.0});
    return std::max(std::min(size, leastTextSize), size * share);
}

void FlyingTextLayer::wake() {
    lastFrame_.start();
    prepare(now());
    // With nothing to draw in it, the new generation is there already.
    showNewest();
    update();
}

void FlyingTextLayer::itemChange(ItemChange change, const ItemChangeData& value) {
    if (change == ItemSceneChange) {
        disconnect(frames_);
        if (value.window)
            frames_ = connect(value.window, &QQuickWindow::frameSwapped, this, &FlyingTextLayer::onFrame,
                              Qt::QueuedConnection);
    } else if (change == ItemVisibleHasChanged && value.boolValue && window()) {
        wake();
    }
    QQuickItem::itemChange(change, value);
}

void FlyingTextLayer::onFrame() {
    // A frame of the window that it has just left may still be on its way here.
    if (!window() || !isVisible() || !isMoving())
        return;
    // A screen that waits for nobody would be drawn on as often as the processor can.
    const double interval = 1000 / std::max(30.0, window()->screen()->refreshRate());
    const double since = double(lastFrame_.nsecsElapsed()) / 1e6;
    if (lastFrame_.isValid() && since < interval / 2)
        nextFrame_.start(int(interval - since), this);
    else
        wake();
}

void FlyingTextLayer::timerEvent(QTimerEvent* event) {
    if (event->timerId() != nextFrame_.timerId())
        return QQuickItem::timerEvent(event);
    nextFrame_.stop();
    wake();
}

void FlyingTextLayer::setCoveredAbove(double height) {
    coveredAbove_ = height;
    update();
}

void FlyingTextLayer::setCoveredBelow(double height) {
    coveredBelow_ = height;
    update();
}

QSGNode* FlyingTextLayer::updatePaintNode(QSGNode* node, UpdatePaintNodeData*) {
    auto* layer = static_cast<LayerNode*>(node);
    if (!layer)
        layer = new LayerNode;
    std::erase_if(layer->sheets, [&](const auto& shown) {
        const auto sheet = sheets_.find(shown.first);
        const bool isGone = sheet == sheets_.end() || sheet->second.run != shown.second->run;
        if (isGone)
            delete shown.second;
        return isGone;
    });
    const double time = now();
    const FreeHeight free{coveredAbove_, height() - coveredBelow_};
    for (const auto& [key, sheet] : sheets_) {
        if (key.first != shownGeneration_ || sheet.drawn.places.empty())
            continue;
        SheetNode*& shown = layer->sheets[key];
        if (!shown) {
            shown = new SheetNode(*window(), sheet.drawn, sheet.run);
            layer->appendChildNode(shown);
        }
        shown->move(sheet.texts, sheet.drawn, time, width(), free);
    }
    return layer;
}
