#pragma once

#include "app/core/screen.h"
#include "platform/async/task.h"

#include <QQuickItem>

/// What was watched, as a card to keep. Owned by its view.
class WatchSettlementCard : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// "videoName", "episode", "playedSeconds", "withCompany", "totalCount" and "todayCount".
    Q_PROPERTY(QVariantMap report MEMBER report_ NOTIFY changed)
    Q_PROPERTY(QString watchedText READ watchedText NOTIFY changed)
    Q_PROPERTY(QString countText READ countText NOTIFY changed)
    Q_PROPERTY(bool isSaving READ isSaving NOTIFY changed)

public:
    QString watchedText() const;
    QString countText() const;
    bool isSaving() const { return isSaving_; }

    /// The item as a picture, three times its size.
    Q_INVOKABLE void save(QQuickItem* card) { saveToGallery(card); }
    Task<> saveToGallery(QPointer<QQuickItem> card);

signals:
    void changed();

private:
    void setSaving(bool isSaving);

    QVariantMap report_;
    bool isSaving_ = false;
};
