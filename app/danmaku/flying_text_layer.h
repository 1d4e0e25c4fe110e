#pragma once

#include "app/danmaku/flying_text.h"
#include "platform/async/task.h"
#include "platform/mpv/mpv_video_item.h"

#include <QBasicTimer>
#include <QElapsedTimer>
#include <QPointer>
#include <QQuickItem>

#include <map>

class TextClock;

/// Draws all that flies over a picture. Texts come in sheets, are drawn by a worker and then only moved, by
/// the thread that draws: a few textures for hundreds of them, and not one item each.
class FlyingTextLayer : public QQuickItem {
    Q_OBJECT
    /// The picture below. While it changes often enough by itself, the texts move with it, and the rest of
    /// the window need not be painted for them.
    Q_PROPERTY(MpvVideoItem* film READ film WRITE setFilm)
    /// What controls cover of the layer's height: no text is drawn there.
    Q_PROPERTY(double coveredAbove MEMBER coveredAbove_ WRITE setCoveredAbove)
    Q_PROPERTY(double coveredBelow MEMBER coveredBelow_ WRITE setCoveredBelow)

public:
    explicit FlyingTextLayer(QQuickItem* parent = nullptr);
    ~FlyingTextLayer() override;

    MpvVideoItem* film() const;
    void setFilm(MpvVideoItem* film);
    void setCoveredAbove(double height);
    void setCoveredBelow(double height);

protected:
    /// Seconds.
    virtual double now() const = 0;
    /// How many of these seconds pass in one; 0 while the texts stand.
    virtual double pace() const = 0;
    /// Whether anything is on its way, or will be in a moment.
    virtual bool hasTexts() const = 0;
    /// Often enough to add what comes next.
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
    /// The texts are where they belong, and go on by themselves.
    bool isInStep() const;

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
    bool isMoving() const { return isVisible() && pace() > 0 && hasTexts(); }
    void onFrame();
    void tellFilm();

    std::map<Key, Sheet> sheets_;
    int generation_ = 0;
    int shownGeneration_ = 0;
    int runs_ = 0;
    std::shared_ptr<TextClock> clock_;
    QPointer<MpvVideoItem> film_;
    QMetaObject::Connection frames_;
    QElapsedTimer lastFrame_;
    QBasicTimer nextFrame_;
    double coveredAbove_ = 0;
    double coveredBelow_ = 0;
};
