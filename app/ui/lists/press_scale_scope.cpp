/*
 * Passes sizes and pointer states between a tile and the place around it. The scope gives the tile
 * its size and takes its own implicit height from it. A PressedTile finds the nearest scope when
 * it becomes active and enters itself as active_, from which the scope answers whether it is
 * pressed, hovered or focused.
 */
#include "app/ui/lists/press_scale_scope.h"

PressedTile* PressScaleScope::qmlAttachedProperties(QObject* tile) { return new PressedTile(tile); }

PressScaleScope* PressScaleScope::highlightCallbackOf(const QQuickItem* item) {
    for (QQuickItem* around = item ? item->parentItem() : nullptr; around; around = around->parentItem())
        if (auto* scope = qobject_cast<PressScaleScope*>(around))
            return scope;
    return nullptr;
}

PressScaleScope::~PressScaleScope() {
    // A tile is hidden while its place goes, and would tell what is no scope any more.
    if (tile_)
        disconnect(tile_, nullptr, this, nullptr);
}

void PressScaleScope::setTile(QQuickItem* tile) {
    if (tile == tile_)
        return;
    if (tile_)
        disconnect(tile_, nullptr, this, nullptr);
    tile_ = tile;
    if (tile) {
        tile->setParentItem(this);
        tile->setWidth(width());
        connect(tile, &QQuickItem::implicitHeightChanged, this, &PressScaleScope::takeHeight);
        connect(tile, &QQuickItem::visibleChanged, this, &PressScaleScope::takeHeight);
    }
    takeHeight();
    emit tileChanged();
}

void PressScaleScope::takeHeight() {
    // While the whole page is hidden, its tiles are too; their places keep their height all the same.
    if (!isVisible() && implicitHeight() > 0)
        return;
    // In a hidden scope the tile counts as hidden as well, so its own visibility says nothing; a
    // first height is then taken from it anyway.
    const bool isShown = tile_ && (tile_->isVisible() || !isVisible());
    setImplicitHeight(isShown ? tile_->implicitHeight() : 0);
}

void PressScaleScope::geometryChange(const QRectF& now, const QRectF& before) {
    QQuickItem::geometryChange(now, before);
    if (tile_)
        tile_->setSize(now.size());
}

void PressScaleScope::itemChange(ItemChange change, const ItemChangeData& data) {
    QQuickItem::itemChange(change, data);
    // Catches up on changes that takeHeight() passed over while the scope was hidden.
    if (change == ItemVisibleHasChanged && data.boolValue)
        takeHeight();
}

bool PressScaleScope::isPressed() const { return active_ && active_->isPressed_; }
bool PressScaleScope::isHovered() const { return active_ && active_->isHovered_; }
bool PressScaleScope::isFocused() const { return active_ && active_->isFocused_; }

PressedTile::PressedTile(QObject* tile)
    : QObject(tile) {
    connect(this, &PressedTile::changed, this, &PressedTile::report);
}

PressedTile::~PressedTile() {
    if (!scope_ || scope_->active_ != this)
        return;
    // Cleared before the signal, so that whoever reads the states in answer does not reach a tile
    // that is being destroyed.
    scope_->active_ = nullptr;
    emit scope_->changed();
}

void PressedTile::report() {
    const bool isActive = isPressed_ || isHovered_ || isFocused_;
    // Looked up when something happens: by then the tile lies where it belongs.
    if (isActive)
        scope_ = PressScaleScope::highlightCallbackOf(qobject_cast<QQuickItem*>(parent()));
    // Comes after the lookup, so that isShownByScope is already up to date for its readers.
    emit reported();
    if (!scope_)
        return;
    // The last tile to become active wins. If B reports hovering before A reports its end, A finds
    // B in active_ and leaves it there.
    if (isActive)
        scope_->active_ = this;
    else if (scope_->active_ == this)
        scope_->active_ = nullptr;
    emit scope_->changed();
}
