#pragma once

#include "app/core/app_context.h"
#include "platform/preferences/preferences.h"

/// The emojis that people react with, and whether the bar with them is shown. App-wide: what the editor
/// changes is there at once in an open room.
class ReactionSettings : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(ReactionSettings)
    Q_PROPERTY(QStringList emojis READ emojis NOTIFY changed)
    Q_PROPERTY(bool isBarVisible READ isBarVisible WRITE setBarVisible NOTIFY changed)

public:
    explicit ReactionSettings(Preferences& preferences);

    static const QStringList& defaultEmojis();

    const QStringList& emojis() const { return emojis_; }
    void setEmojis(const QStringList& emojis);
    /// An emptied set comes back with the next room.
    void restoreWhenEmpty();
    bool isBarVisible() const { return isBarVisible_; }
    void setBarVisible(bool visible);

signals:
    void changed();

private:
    Preferences& preferences_;
    QStringList emojis_;
    bool isBarVisible_;
};
