#pragma once

#include "app/danmaku/danmaku_comment.h"
#include "app/danmaku/flying_text_layer.h"
#include "app/player/page/room_player_handle.h"
#include "platform/async/latest_run.h"

#include <QPointer>

class DanmakuSettings;

/// The comments of a video over its picture. They follow the player's clock, so pause, speed and another
/// place hold for them at once. Those that are on their way when the film ends fly on.
class DanmakuLayer : public FlyingTextLayer {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(RoomPlayerHandle* player MEMBER player_ NOTIFY playerChanged)
    /// The person looks for another place: the comments stand until it is found.
    Q_PROPERTY(bool isHeld READ isHeld WRITE setHeld NOTIFY isHeldChanged)
    /// How far down moving comments reach; 0 while there are none.
    Q_PROPERTY(double usedHeight READ usedHeight NOTIFY heightsChanged)
    /// How far down the sub-titles of the film begin.
    Q_PROPERTY(double subtitlesTop MEMBER subtitlesTop_ NOTIFY heightsChanged)

public:
    DanmakuLayer() = default;

    void setComments(std::vector<DanmakuComment> comments);
    bool isHeld() const { return heldAt_.has_value(); }
    void setHeld(bool isHeld);
    double usedHeight() const;
    /// The player does something else than before.
    Q_INVOKABLE void follow();

signals:
    void playerChanged();
    void isHeldChanged();
    void heightsChanged();

protected:
    void classBegin() override;
    void componentComplete() override;
    double now() const override;
    double pace() const override;
    bool hasTexts() const override;
    void prepare(double now) override;
    void geometryChange(const QRectF& newGeometry, const QRectF& oldGeometry) override;

private:
    /// Of those that come at all: after the film's end no more do.
    std::vector<FlyingText>::const_iterator firstFrom(double time) const;
    void noteEnd();
    void findSubtitles();
    void arrangeSoon();
    Task<> arrange();

    QPointer<RoomPlayerHandle> player_;
    DanmakuSettings* settings_ = nullptr;
    Clock* time_ = nullptr;
    std::unique_ptr<Timer> settled_;
    std::shared_ptr<const std::vector<DanmakuComment>> comments_;
    /// Laid out, in the order of time.
    std::vector<FlyingText> texts_;
    TextLook look_;
    LatestRun newest_;
    std::optional<double> heldAt_;
    struct End {
        double place;
        milliseconds at;
    };
    std::optional<End> end_;
    double subtitlesTop_ = 0;
    bool hadTexts_ = false;
};
