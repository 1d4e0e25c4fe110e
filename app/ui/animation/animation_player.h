#pragma once

#include "app/ui/animation/animation_frames.h"
#include "app/ui/indicators/sight.h"
#include "platform/async/cancel.h"
#include "platform/async/latest_run.h"

#include <QAbstractAnimation>
#include <QDeadlineTimer>
#include <QPointer>
#include <QQuickItem>
#include <QUrl>

/// Plays a Lottie, GIF or WebP file, from the network through the PictureStore. Frames are drawn on a worker
/// thread, and nothing runs while nobody can see it: no timer, no repaint.
class AnimationPlayer : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QUrl source MEMBER source_ NOTIFY sourceChanged)
    Q_PROPERTY(bool playing MEMBER playing_ NOTIFY playingChanged)
    /// For people who want less motion: shows one frame from the middle.
    Q_PROPERTY(bool still MEMBER still_ NOTIFY stillChanged)
    /// How often it plays; Infinite unless set.
    Q_PROPERTY(int loops MEMBER loops_ NOTIFY loopsChanged)
    Q_PROPERTY(qreal speed MEMBER speed_ NOTIFY speedChanged)
    Q_PROPERTY(FillMode fillMode MEMBER fillMode_ NOTIFY fillModeChanged)
    Q_PROPERTY(Status status READ status NOTIFY statusChanged)
    /// The frame on show, -1 before the first.
    Q_PROPERTY(int currentFrame READ currentFrame NOTIFY currentFrameChanged)

public:
    enum FillMode { Stretch, PreserveAspectFit, PreserveAspectCrop };
    Q_ENUM(FillMode)
    enum Status { Null, Ready, Loading, Error };
    Q_ENUM(Status)
    enum Loops { Infinite = -1 };
    Q_ENUM(Loops)

    explicit AnimationPlayer(QQuickItem* parent = nullptr);
    ~AnimationPlayer() override;

    Status status() const { return status_; }
    int currentFrame() const { return shownFrame_; }
    bool isRunning() const { return ticker_->state() == QAbstractAnimation::Running; }

signals:
    void sourceChanged();
    void playingChanged();
    void stillChanged();
    void loopsChanged();
    void speedChanged();
    void fillModeChanged();
    void statusChanged();
    void currentFrameChanged();
    /// The last loop has ended.
    void finished();

protected:
    void componentComplete() override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    void geometryChange(const QRectF& now, const QRectF& before) override;
    QSGNode* updatePaintNode(QSGNode* node, UpdatePaintNodeData* data) override;

private:
    class Ticker;

    Task<> load();
    Task<> draw();
    void setStatus(Status status);
    void updateRunning();
    void showFrame(int frame);
    QRectF pictureArea() const;
    QSize pictureSize() const;

    QUrl source_;
    bool playing_ = true;
    bool still_ = false;
    int loops_ = Infinite;
    qreal speed_ = 1;
    FillMode fillMode_ = PreserveAspectFit;
    Status status_ = Null;

    LatestRun loading_;
    CancelSource cancel_;
    std::shared_ptr<AnimationFrames> frames_;
    std::unique_ptr<QAbstractAnimation> ticker_;
    Sight sight_;

    int wantedFrame_ = 0;
    int shownFrame_ = -1;
    QImage image_;
    QSize imageSize_;
    bool imageChanged_ = false;
    bool drawing_ = false;
    /// After a frame that took long.
    QDeadlineTimer rest_;
};
