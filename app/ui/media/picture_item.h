#pragma once

#include "app/ui/media/picture_store.h"

#include <QAbstractAnimation>
#include <QPointer>
#include <QQuickItem>

class AppContext;

/// Draws one picture of the PictureStore; screens use RemoteImage, which adds what is shown before it is
/// there. It asks for the picture at the size it has, drops what comes too late, and cancels when it goes.
class PictureItem : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString source MEMBER source_ NOTIFY requestChanged)
    /// The person has just chosen the file that `source` names; no other file is shown.
    Q_PROPERTY(bool isChosenFile MEMBER isChosenFile_ NOTIFY requestChanged)
    Q_PROPERTY(QVariantMap headers MEMBER headers_ NOTIFY requestChanged)
    Q_PROPERTY(QString cacheKey MEMBER cacheKey_ NOTIFY requestChanged)
    /// For addresses that keep while their picture changes, such as avatars.
    Q_PROPERTY(bool mayChange MEMBER mayChange_ NOTIFY requestChanged)
    Q_PROPERTY(int maxBytes MEMBER maxBytes_ NOTIFY requestChanged)
    /// Fills the item and loses what is outside; else the whole picture fits into it.
    Q_PROPERTY(bool isCropped MEMBER isCropped_ NOTIFY requestChanged)
    Q_PROPERTY(qreal radius MEMBER radius_ NOTIFY requestChanged)
    /// Of the corners on the right, where they differ.
    Q_PROPERTY(qreal rightRadius MEMBER rightRadius_ NOTIFY requestChanged)
    /// Above 1 only the colours of the picture are shown: it is read so many times smaller than it is drawn,
    /// which looks like a strong blur and costs nothing.
    Q_PROPERTY(qreal softness MEMBER softness_ NOTIFY requestChanged)
    /// Reads the picture at its full size, for those who zoom.
    Q_PROPERTY(bool isFullSize MEMBER isFullSize_ NOTIFY requestChanged)
    /// How long a picture that had to be waited for takes to appear.
    Q_PROPERTY(int fadeDuration MEMBER fadeDuration_ NOTIFY requestChanged)
    Q_PROPERTY(Status status READ status NOTIFY statusChanged)
    /// Nothing is left of what stood in for the picture.
    Q_PROPERTY(bool isShown READ isShown NOTIFY isShownChanged)
    /// Of the picture as it was read, in pixels.
    Q_PROPERTY(QSize pictureSize READ pictureSize NOTIFY statusChanged)

public:
    enum Status { Null, Loading, Ready, Error };
    Q_ENUM(Status)

    explicit PictureItem(QQuickItem* parent = nullptr);

    Status status() const { return status_; }
    bool isShown() const { return status_ == Ready && opacity_ == 1; }
    QSize pictureSize() const { return image_.size(); }

signals:
    void requestChanged();
    void statusChanged();
    void isShownChanged();

protected:
    void componentComplete() override;
    void geometryChange(const QRectF& now, const QRectF& before) override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    void updatePolish() override;
    QSGNode* updatePaintNode(QSGNode* node, UpdatePaintNodeData* data) override;

private:
    PictureRequest request() const;
    Task<> load(PictureRequest request);
    void show(const QImage& image, bool fades);
    void clear(Status status);
    void setStatus(Status status);
    void setOpacityOfPicture(double opacity);
    QRectF pictureArea() const;
    /// Others come with round corners from the store, or have none.
    bool isCutWhenDrawn() const { return softness_ > 1 || rightRadius_ >= 0; }
    QSGNode* newPicture() const;
    void reload(const QString& name);
    void tryLater();
    void tryAgain();

    /// Kept, since a picture may fail while its page goes and can no longer tell.
    AppContext* context_ = nullptr;
    QString source_;
    bool isChosenFile_ = false;
    QVariantMap headers_;
    QString cacheKey_;
    int maxBytes_ = 20 << 20;
    bool mayChange_ = false;
    bool isCropped_ = true;
    qreal radius_ = 0;
    qreal rightRadius_ = -1;
    qreal softness_ = 1;
    bool isFullSize_ = false;
    int fadeDuration_ = 200;

    Status status_ = Null;
    /// What was asked for last.
    PictureRequest asked_;
    bool isAsking_ = false;
    int run_ = 0;
    CancelSource cancel_;
    /// More than nothing while the picture's server is out of reach.
    milliseconds patience_{};
    std::unique_ptr<Timer> nextTry_;
    QImage image_;
    bool isImageNew_ = false;
    /// What the drawing has been made for.
    bool isCut_ = false;
    double opacity_ = 1;
    QPointer<QAbstractAnimation> fade_;
};
