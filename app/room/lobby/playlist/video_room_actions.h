#pragma once

#include "app/core/screen.h"

/// What the page of a video offers to do with rooms. Owned by its view, which stands on that page.
class VideoRoomActions : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString title MEMBER title_)
    Q_PROPERTY(QString coverUrl MEMBER coverUrl_)
    Q_PROPERTY(QString playingUrl MEMBER playingUrl_)
    /// Objects with "name" and "url".
    Q_PROPERTY(QVariantList episodes MEMBER episodes_)

public:
    Q_INVOKABLE void createRoom();
    Q_INVOKABLE void importToRoom();

private:
    /// Only what a room keeps of an episode.
    Json episodes() const;

    QString title_;
    QString coverUrl_;
    QString playingUrl_;
    QVariantList episodes_;
};
