#pragma once

#include <QPointer>
#include <QQuickItem>

class PressedTile;

/// The rounded place in which a tile lies: it is as wide as the place, and the place as high as the tile.
/// It shows what happens to the tile: pointed at, pressed or focused, its whole shape answers. A tile
/// reports by attached properties and need not know where it is:
///
///     PressScaleScope.isPressed: button.down
class PressScaleScope : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    QML_ATTACHED(PressedTile)
    Q_CLASSINFO("DefaultProperty", "tile")
    Q_PROPERTY(QQuickItem* tile READ tile WRITE setTile NOTIFY tileChanged)
    Q_PROPERTY(bool isPressed READ isPressed NOTIFY changed)
    Q_PROPERTY(bool isHovered READ isHovered NOTIFY changed)
    Q_PROPERTY(bool isFocused READ isFocused NOTIFY changed)

public:
    using QQuickItem::QQuickItem;
    ~PressScaleScope() override;

    static PressedTile* qmlAttachedProperties(QObject* tile);
    /// The nearest scope around an item; null when there is none.
    static PressScaleScope* highlightCallbackOf(const QQuickItem* item);

    QQuickItem* tile() const { return tile_; }
    void setTile(QQuickItem* tile);
    bool isPressed() const;
    bool isHovered() const;
    bool isFocused() const;

signals:
    void tileChanged();
    void changed();

protected:
    void geometryChange(const QRectF& now, const QRectF& before) override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;

private:
    friend class PressedTile;

    void takeHeight();

    QPointer<QQuickItem> tile_;
    QPointer<PressedTile> active_;
};

/// What a tile says about itself to the scope around it.
class PressedTile : public QObject {
    Q_OBJECT
    QML_ANONYMOUS
    Q_PROPERTY(bool isPressed MEMBER isPressed_ NOTIFY changed)
    Q_PROPERTY(bool isHovered MEMBER isHovered_ NOTIFY changed)
    Q_PROPERTY(bool isFocused MEMBER isFocused_ NOTIFY changed)
    /// Once something was reported: whether there is a scope that shows it.
    Q_PROPERTY(bool isShownByScope READ isShownByScope NOTIFY reported)

public:
    explicit PressedTile(QObject* tile);
    ~PressedTile() override;

    bool isShownByScope() const { return scope_; }

signals:
    void changed();
    void reported();

private:
    friend class PressScaleScope;

    void report();

    QPointer<PressScaleScope> scope_;
    bool isPressed_ = false;
    bool isHovered_ = false;
    bool isFocused_ = false;
};
