#pragma once

#include "app/danmaku/flying_text.h"
#include "platform/async/task.h"

#include <QBasicTimer>
#include <QElapsedTimer>
#include <QQuickItem>

#include <map>

/// Draws all that flies over a picture. Texts come in sheets, are drawn by a worker and then only moved: a
/// few textures for hundreds of them, and not one item each.
class FlyingTextLayer : public QQuickItem {
    Q_OBJECT
    /// What controls cover of the layer's height: no text is drawn there.
    Q_PROPERTY(double coveredAbove MEMBER coveredAbove_ WRITE setCoveredAbove)
    Q_PROPERTY(double coveredBelow MEMBER coveredBelow_ WRITE setCoveredBelow)

public:
    explicit FlyingTextLayer(QQuickItem* parent = nullptr);

    void setCoveredAbove(double height);
    void setCoveredBelow(double height);

protected:
    /// Seconds, asked for each frame.
    virtual double now() const = 0;
    /// Whether the next frame will look different by itself.
    virtual bool isMoving() const = 0;
    /// Each frame, before it is drawn.
    virtual void prepare(double) {}

    /// The texts appear once they are drawn, unless the sheet was removed by then.
    void addSheet(int id, std::vector<FlyingText> texts, const TextLook& look);
    bool hasSheet(int id) const;
    void removeSheets(const std::function<bool(int id)>& isDone);
    /// What is added from now on takes the place of all that was before, at once and as soon as it is drawn.
    void beginAnew() { ++generation_; }
    /// Of a text that has this size over a large picture: smaller over a small one, but never hard to read.
    double fittingTextSize(double size) const;
    /// Something has changed: another frame is wanted.
    void wake();

    void timerEvent(QTimerEvent* event) override;
    void itemChange(ItemChange change, const ItemChangeData& value) override;
    QSGNode* updatePaintNode(QSGNode* node, UpdatePaintNodeData*) override;

private:
    struct Sheet {
        std::vector<FlyingText> texts;
        TextSheet drawn;
        int run = 0;
    };
    /// Of sheets: their generation and their id.
    using Key = std::pair<int, int>;

    Task<> draw(Key key, int run, TextLook look);
    void showNewest();
    void onFrame();

    std::map<Key, Sheet> sheets_;
    int generation_ = 0;
    int shownGeneration_ = 0;
    int runs_ = 0;
    QMetaObject::Connection frames_;
    QElapsedTimer lastFrame_;
    QBasicTimer nextFrame_;
    double coveredAbove_ = 0;
    double coveredBelow_ = 0;
};
