#pragma once

#include <QImage>
#include <QPointer>
#include <QQuickWindow>

/// The picture of one page in memory that the client reads, with the lists that the page drops down: those
/// are windows of their own. The next one is drawn only once the client has taken the last.
class PagePicture : public QObject {
    Q_OBJECT

public:
    explicit PagePicture(QQuickWindow& page);
    ~PagePicture() override;

    void resize(QSize pixels);
    void onTaken();
    /// The window below a point of the picture, and where that window begins.
    QQuickWindow& windowAt(QPointF point) const;
    QPointF positionOf(const QQuickWindow& window) const;

signals:
    void drawn(const QString& file, QSize size);

private:
    bool eventFilter(QObject* object, QEvent* event) override;
    void placeWindow();
    void watch(QQuickWindow& window);
    void drawSoon();
    void draw();
    void makeRoom(QSize size);

    QQuickWindow& page_;
    QList<QPointer<QQuickWindow>> lists_;
    QImage picture_; ///< over the shared memory
    int memory_ = -1;
    bool isTaken_ = false;
    bool isDue_ = false;
};
