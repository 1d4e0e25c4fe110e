/*
 * Keeps sheets of texts on the item's side and moves them on the render thread. addSheet stores
 * the texts, a worker turns them into an image, updatePaintNode makes a textured node of it, and
 * from then on preprocess places the texts by the shared clock before each painting. wake() is the
 * hub: it sets that clock right, lets the subclass prepare, informs the film and asks for a frame.
 * Keys begin with a generation, so that old sheets stay in view until all of the new ones are
 * drawn.
 */
#include "app/danmaku/flying_text_layer.h"

#include "app/danmaku/text_clock.h"

#include <QGuiApplication>
#include <QQuickWindow>
#include <QSGGeometryNode>
#include <QSGTextureMaterial>
#include <QScreen>

namespace {

/// From this size on a picture has room for texts as they are.
constexpr QSizeF largePicture(720, 400);
constexpr double leastTextSize = 13;
/// Milliseconds until a film that stopped to carry its texts is noticed.
constexpr int lookAfterFilm = 40;

/// The part of a layer's height that texts may use now.
struct FreeHeight {
    double from = 0;
    double to = 0;
};

/// One sheet on the render thread: its texture, and a rectangle for each piece of text, all drawn at once.
class SheetNode : public QSGGeometryNode {
public:
    // Copies texts, sizes and pieces, so that move() does not touch the item's sheets while the
    // other thread changes them. pieces_ must stay declared before corners_, whose size is
    // reckoned from it.
    SheetNode(QQuickWindow& window, const std::vector<FlyingText>& texts, const TextSheet& drawn, int run)
        : run(run)
        , texts_(texts)
        , sizes_(drawn.sizes)
        , pieces_(drawn.pieces)
        , image_(drawn.image.size())
        , texture_(window.createTextureFromImage(drawn.image))
        , corners_(QSGGeometry::defaultAttributes_TexturedPoint2D(), int(4 * pieces_.size()),
                   int(6 * pieces_.size()), QSGGeometry::UnsignedIntType) {
        texture_->setFiltering(QSGTexture::Linear);
        material_.setTexture(texture_.get());
        corners_.setDrawingMode(QSGGeometry::DrawTriangles);
        corners_.setVertexDataPattern(QSGGeometry::StreamPattern);
        // Two triangles for each piece, over corners in the order upper left, upper right, lower
        // left, lower right. The second piece gets 4, 5, 6 and 6, 5, 7. move() has to write the
        // corners in this same order.
        quint32* corner = corners_.indexDataAsUInt();
        for (quint32 first = 0; first < 4 * pieces_.size(); first += 4)
            for (const quint32 next : {0, 1, 2, 2, 1, 3})
                *corner++ = first + next;
        setGeometry(&corners_);
        setMaterial(&material_);
    }

    void move(double now, double width, FreeHeight free) {
        QSGGeometry::TexturedPoint2D* corner = corners_.vertexDataAsTexturedPoint2D();
        for (const auto& [index, part, source] : pieces_) {
            const FlyingText& text = texts_[index];
            const QSizeF& size = sizes_[index];
            // One that is not on its way has no extent.
            QRectF place;
            // The whole height must fit: a text that controls cover only in part is hidden too. An
            // empty place puts all four corners on one point, and nothing is painted.
            if (text.flies(now) && text.y >= free.from && text.y + size.height() <= free.to)
                place = part.translated(text.x(now, width, size.width()), text.y);
            for (const bool isLower : {false, true})
                for (const bool isRight : {false, true})
                    corner++->set(float(isRight ? place.right() : place.left()),
                                  float(isLower ? place.bottom() : place.top()),
                                  float((isRight ? source.right() : source.left()) / image_.width()),
                                  float((isLower ? source.bottom() : source.top()) / image_.height()));
        }
        // Without this the scene graph would go on drawing the corners that it already has.
        markDirty(DirtyGeometry);
    }

    // Tells a sheet from an earlier one under the same key.
    const int run;

private:
    std::vector<FlyingText> texts_;
    std::vector<QSizeF> sizes_;
    std::vector<TextSheet::Piece> pieces_;
    QSizeF image_;
    std::unique_ptr<QSGTexture> texture_;
    QSGGeometry corners_;
    QSGTextureMaterial material_;
};

/// What stands over the picture.
struct LayerNode : QSGNode {
    explicit LayerNode(std::shared_ptr<const TextClock> clock)
        : clock(std::move(clock)) {
        // Qt calls preprocess() only on nodes with this flag.
        setFlag(UsePreprocess);
    }
    /// Before each time that it is painted, also when the film alone is.
    void preprocess() override {
        const double now = clock->now();
        for (const auto& [key, sheet] : sheets)
            sheet->move(now, width, free);
    }

    // Shared, because the scene graph may delete this node later than the item.
    const std::shared_ptr<const TextClock> clock;
    // Pointers for lookup only. The sheets are child nodes, which go with this one unless
    // updatePaintNode deletes them sooner.
    std::map<std::pair<int, int>, SheetNode*> sheets;
    double width = 0;
    FreeHeight free;
};

} // namespace

FlyingTextLayer::FlyingTextLayer(QQuickItem* parent)
    : QQuickItem(parent)
    , clock_(std::make_shared<TextClock>()) {
    setFlag(ItemHasContents);
    setClip(true);
}

FlyingTextLayer::~FlyingTextLayer() {
    if (film_)
        film_->takeAlong(this, {});
}

MpvVideoItem* FlyingTextLayer::film() const { return film_; }

void FlyingTextLayer::setFilm(MpvVideoItem* film) {
    if (film_)
        film_->takeAlong(this, {});
    film_ = film;
    wake();
}

// An id may be used again while its former sheet is still being drawn. The new run number lets
// draw() drop the late result and updatePaintNode replace the old node.
void FlyingTextLayer::addSheet(int id, std::vector<FlyingText> texts, const TextLook& look) {
    const Key key(generation_, id);
    const int run = ++runs_;
    sheets_[key] = {std::move(texts), {}, run};
    draw(key, run, look);
}

bool FlyingTextLayer::hasSheet(int id) const { return sheets_.contains({generation_, id}); }

// Only sheets of the current generation are asked about. Older ones may still be in view and are
// left to showNewest().
void FlyingTextLayer::removeSheets(const std::function<bool(int id)>& isDone) {
    const size_t removed = std::erase_if(sheets_, [&](const auto& sheet) {
        return sheet.first.first == generation_ && isDone(sheet.first.second);
    });
    if (removed > 0)
        update();
}

Task<> FlyingTextLayer::draw(Key key, int run, TextLook look) {
    const double scale = window() ? window()->effectiveDevicePixelRatio() : 1;
    const QFont font = QGuiApplication::font();
    // The worker gets its own copy of the texts, since sheets_ may change while it draws. For the
    // same reason the sheet is looked up again afterwards.
    const Task<TextSheet> drawing = inBackground(
        [texts = sheets_[key].texts, font, look, scale] { return drawTexts(texts, font, look, scale); });
    TextSheet drawn = co_await drawing;
    const auto sheet = sheets_.find(key);
    if (sheet == sheets_.end() || sheet->second.run != run)
        co_return;
    sheet->second.drawn = std::move(drawn);
    // Called here as well as in wake(), which returns early while the layer is hidden.
    showNewest();
    wake();
}

// Switches generations only when no sheet of the new one lacks its image. With two sheets added
// and one drawn, the old texts stay; the second one to finish brings the change and removes them.
void FlyingTextLayer::showNewest() {
    if (shownGeneration_ == generation_)
        return;
    // The map is sorted by generation first, so everything from here to its end belongs to the
    // newest.
    for (auto sheet = sheets_.lower_bound({generation_, std::numeric_limits<int>::min()});
         sheet != sheets_.end(); ++sheet)
        if (sheet->second.drawn.image.isNull())
            return;
    shownGeneration_ = generation_;
    std::erase_if(sheets_, [&](const auto& sheet) { return sheet.first.first < generation_; });
}

// Shrinks with the tighter side, but not below 13 or the size itself if that is smaller. On a
// layer of 360 by 200 the share is 0.5: 30 becomes 15, 16 becomes 13 and 10 stays 10.
double FlyingTextLayer::fittingTextSize(double size) const {
    const double share = std::min({width() / largePicture.width(), height() / largePicture.height(), 1.0});
    return std::max(std::min(size, leastTextSize), size * share);
}

void FlyingTextLayer::wake() {
    // What nobody sees costs nothing. It wakes when it is shown.
    if (!isVisible())
        return;
    lastFrame_.start();
    // The clock comes before prepare(), and is left alone while it agrees, so that moving texts do
    // not jump.
    if (!isInStep())
        clock_->set(now(), pace());
    prepare(now());
    // With nothing to draw in it, the new generation is there already.
    showNewest();
    tellFilm();
    update();
}

bool FlyingTextLayer::isInStep() const { return clock_->agrees(now(), pace()); }

// Gives the film the strip that the texts pass through: full width, from the highest to the lowest
// row, cut to the layer. Rows at 0 and 90, both 30 high, make it 0 to 120. While nothing moves the
// strip is empty.
void FlyingTextLayer::tellFilm() {
    if (!film_)
        return;
    QRectF used;
    if (isMoving())
        for (const auto& [key, sheet] : sheets_)
            for (size_t index = 0; index < sheet.drawn.sizes.size(); ++index)
                used |= QRectF(0, sheet.texts[index].y, width(), sheet.drawn.sizes[index].height());
    film_->takeAlong(this, mapRectToItem(film_, used & QRectF({0, 0}, size())));
}

void FlyingTextLayer::itemChange(ItemChange change, const ItemChangeData& value) {
    if (change == ItemSceneChange) {
        disconnect(frames_);
        // The signal comes from the render thread; the queued connection brings the call over to
        // the item's own.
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
    if (!window() || !isMoving())
        return;
    // Each frame that arrives starts the wait again.
    if (film_ && film_->isCarrying())
        return nextFrame_.start(lookAfterFilm, this);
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
    // The timer repeats. As long as the film carries the texts and the clock agrees, a tick only
    // lets the subclass add what comes next; otherwise the layer takes over again.
    if (film_ && film_->isCarrying() && isMoving() && isInStep())
        return prepare(now());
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

// Qt runs this on the render thread while the item's thread is held, the one moment when both
// sheets_ and the nodes may be used together.
QSGNode* FlyingTextLayer::updatePaintNode(QSGNode* node, UpdatePaintNodeData*) {
    auto* layer = static_cast<LayerNode*>(node);
    if (!layer)
        layer = new LayerNode(clock_);
    std::erase_if(layer->sheets, [&](const auto& shown) {
        const auto sheet = sheets_.find(shown.first);
        const bool isGone = sheet == sheets_.end() || sheet->second.run != shown.second->run;
        // Deleting a node also takes it out of its parent.
        if (isGone)
            delete shown.second;
        return isGone;
    });
    layer->width = width();
    layer->free = {coveredAbove_, height() - coveredBelow_};
    for (const auto& [key, sheet] : sheets_) {
        if (key.first != shownGeneration_ || sheet.drawn.pieces.empty())
            continue;
        // A new key yields a null pointer, which the lines below fill. The corners get their first
        // places in preprocess().
        SheetNode*& shown = layer->sheets[key];
        if (shown)
            continue;
        shown = new SheetNode(*window(), sheet.texts, sheet.drawn, sheet.run);
        layer->appendChildNode(shown);
    }
    return layer;
}
