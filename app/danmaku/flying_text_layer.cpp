#include "app/danmaku/flying_text_layer.h"

#include <QGuiApplication>
#include <QQuickWindow>
#include <QSGImageNode>

namespace {

/// The pictures of one sheet on the render thread: an image node for each text, all with one texture.
struct SheetNode : QSGNode {
    int run = 0;
    std::unique_ptr<QSGTexture> texture;
    std::vector<QSGImageNode*> texts;

    /// One that does not fly lies outside the scene, and costs nothing there.
    void move(const std::vector<FlyingText>& flying, const TextSheet& drawn, double now, double width) {
        for (size_t index = 0; index < texts.size(); ++index) {
            const QSizeF size = drawn.places[index].size;
            QRectF place;
            if (flying[index].flies(now))
                place = QRectF({flying[index].x(now, width, size.width()), flying[index].y}, size);
            if (texts[index]->rect() != place)
                texts[index]->setRect(place);
        }
    }
};

SheetNode* makeNode(QQuickWindow& window, const TextSheet& drawn, int run) {
    auto* node = new SheetNode;
    node->run = run;
    node->texture.reset(window.createTextureFromImage(drawn.image));
    for (const TextSheet::Place& place : drawn.places) {
        QSGImageNode* text = window.createImageNode();
        text->setTexture(node->texture.get());
        text->setFiltering(QSGTexture::Linear);
        text->setSourceRect(place.source);
        node->appendChildNode(text);
        node->texts.push_back(text);
    }
    return node;
}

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
    const Task<TextSheet> drawing = inBackground([texts = sheets_[key].texts, font, look, scale] {
        return drawTexts(texts, font, look, scale);
    });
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

void FlyingTextLayer::wake() {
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
    if (isVisible() && isMoving())
        wake();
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
    for (const auto& [key, sheet] : sheets_) {
        if (key.first != shownGeneration_ || sheet.drawn.places.empty())
            continue;
        SheetNode*& shown = layer->sheets[key];
        if (!shown) {
            shown = makeNode(*window(), sheet.drawn, sheet.run);
            layer->appendChildNode(shown);
        }
        shown->move(sheet.texts, sheet.drawn, time, width());
    }
    return layer;
}
