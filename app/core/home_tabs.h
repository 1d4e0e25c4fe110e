#pragma once

#include "app/core/app_context.h"

/// Brings a section of the home page into view, and tells its lists of rooms when to load anew. App-wide.
class HomeTabs : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(HomeTabs)
    /// Every change means that lists of rooms on screen may be out of date; the number itself says nothing.
    Q_PROPERTY(int roomListRefreshToken READ roomListRefreshToken NOTIFY roomListRefreshTokenChanged)
    /// The same for the room tab of the classic home: it was chosen, perhaps again.
    Q_PROPERTY(int roomTabSelectToken READ roomTabSelectToken NOTIFY roomTabSelectTokenChanged)

public:
    enum Tab { Room, Sources, Me };
    Q_ENUM(Tab)

    /// Shows a section of the home page. A number that is none is ignored: it may come from the service.
    Q_INVOKABLE void selectHomeTab(int index) {
        if (index >= Room && index <= Me)
            emit homeTabRequested(index);
    }

    int roomListRefreshToken() const { return roomListRefreshToken_; }
    Q_INVOKABLE void bumpRoomListRefreshToken() {
        ++roomListRefreshToken_;
        emit roomListRefreshTokenChanged();
    }
    int roomTabSelectToken() const { return roomTabSelectToken_; }
    void bumpRoomTabSelectToken() {
        ++roomTabSelectToken_;
        emit roomTabSelectTokenChanged();
    }

signals:
    void homeTabRequested(int index);
    void roomListRefreshTokenChanged();
    void roomTabSelectTokenChanged();

private:
    int roomListRefreshToken_ = 0;
    int roomTabSelectToken_ = 0;
};
