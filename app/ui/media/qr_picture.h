#pragma once

#include <QImage>
#include <QQuickItem>

/// The modules of a QR code, black on white, each as wide as the next to the pixel. QrCode is the piece for
/// screens.
class QrPicture : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString content MEMBER content_ NOTIFY contentChanged)
    /// False for no text, and for one that is too long for any code.
    Q_PROPERTY(bool isThere READ isThere NOTIFY contentChanged)

public:
    explicit QrPicture(QQuickItem* parent = nullptr);

    bool isThere() const { return !code_.isNull(); }
    /// One pixel for each module.
    static QImage codeOf(const QString& content);

signals:
    void contentChanged();

protected:
    QSGNode* updatePaintNode(QSGNode* node, UpdatePaintNodeData*) override;
    void geometryChange(const QRectF& now, const QRectF& before) override;

private:
    QString content_;
    QImage code_;
    bool isNew_ = false;
};
