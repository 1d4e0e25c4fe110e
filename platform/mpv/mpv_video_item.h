#pragma once

#include <QPointer>
#include <QQuickItem>

#include <map>
#include <memory>

class MpvHandle;
class MpvFrameNews;
struct mpv_handle;

/// The picture of one player. A page keeps a single one and moves it about: a new item would have to start
/// the picture anew. Without an item a player runs all the same, unseen.
///
/// The window must draw with OpenGL: call QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL) first.
class MpvVideoItem : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(MpvHandle* player READ player WRITE setPlayer NOTIFY playerChanged)
    /// Nothing of what lies below can be seen, so that it need not be painted.
    Q_PROPERTY(bool isCovering MEMBER isCovering_ NOTIFY isCoveringChanged)
    Q_PROPERTY(Fit fit READ fit WRITE setFit NOTIFY fitChanged)

public:
    /// Whole picture, picture that covers the item and loses its edges, picture stretched to the item.
    enum Fit { Contain = 1, Cover = 2, Stretch = 3 };
    Q_ENUM(Fit)

    explicit MpvVideoItem(QQuickItem* parent = nullptr);
    ~MpvVideoItem() override;

    MpvHandle* player() const;
    void setPlayer(MpvHandle* player);
    Fit fit() const { return fit_; }
    void setFit(Fit fit);

    /// Each new picture paints what this item draws over it as well, as far as the area reaches, in this
    /// item's coordinates. Empty when there is nothing any more.
    void takeAlong(const QQuickItem* item, const QRectF& area);
    /// The film's pictures come often enough for what moves above them, and the rest of the window need not
    /// be painted for it.
    bool isCarrying() const;

signals:
    void playerChanged();
    void fitChanged();
    void isCoveringChanged();

private:
    QSGNode* updatePaintNode(QSGNode* node, UpdatePaintNodeData* data) override;
    void geometryChange(const QRectF& now, const QRectF& before) override;
    std::shared_ptr<mpv_handle> sharedPlayer() const;
    void expectSurface();
    void applyFit();
    void showPicture();

    QPointer<MpvHandle> player_;
    QMetaObject::Connection playerGone_;
    QMetaObject::Connection pictureMoved_;
    Fit fit_ = Contain;
    bool isCovering_ = false;
    std::map<const QQuickItem*, QRectF> passengers_;
    std::shared_ptr<MpvFrameNews> news_;
    /// Lives while the thread that draws has not come to the last picture that it was told of.
    std::weak_ptr<char> waitingPicture_;
};
