#pragma once

#include "app/player/video_page/watched_video.h"

/// Plays one file, and brings it into a new room or one of the person's own. Owned by its view.
class WebDavPlayerPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString url MEMBER url_ NOTIFY changed)
    Q_PROPERTY(QString title MEMBER title_ NOTIFY changed)
    /// What is known of the file: "size", "format", "duration"…
    Q_PROPERTY(QVariantMap info MEMBER info_ NOTIFY changed)
    /// Maps with "label" and "value".
    Q_PROPERTY(QVariantList facts READ facts NOTIFY changed)
    Q_PROPERTY(QVariantList audioFacts READ audioFacts NOTIFY changed)
    /// Without the password.
    Q_PROPERTY(QString shownUrl READ shownUrl NOTIFY changed)
    Q_PROPERTY(WatchedVideo* watched READ watched CONSTANT)

public:
    QVariantList facts() const;
    QVariantList audioFacts() const;
    QString shownUrl() const;
    WatchedVideo* watched() { return &watched_; }

    Q_INVOKABLE void openCreateRoom();
    Q_INVOKABLE void importToRoom();

signals:
    void changed();

private:
    void opened() override;

    WatchedVideo watched_{*this};
    QString url_;
    QString title_;
    QVariantMap info_;
};
