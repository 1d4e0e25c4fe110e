#pragma once

#include "app/core/screen.h"
#include "platform/async/task.h"

/// The hub of all settings: what its rows show beyond the stores, and what they do. Owned by its view.
class SettingsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool canOpenProfile READ canOpenProfile NOTIFY changed)
    /// Which tabs of the classic home there are to choose.
    Q_PROPERTY(bool offersResourceHall READ offersResourceHall NOTIFY changed)
    Q_PROPERTY(bool offersRoom READ offersRoom NOTIFY changed)
    Q_PROPERTY(bool offersEmby READ offersEmby NOTIFY changed)
    Q_PROPERTY(bool offersAnime READ offersAnime NOTIFY changed)
    /// The number of a PlayerCore.
    Q_PROPERTY(int playerCore READ playerCore NOTIFY changed)
    Q_PROPERTY(QString danmakuServer READ danmakuServer NOTIFY changed)
    Q_PROPERTY(bool isPluginMirrorEnabled READ isPluginMirrorEnabled NOTIFY changed)
    Q_PROPERTY(QString rightsNotice READ rightsNotice CONSTANT)

public:
    enum Tab { ResourceHall, Room, Emby, Anime };
    Q_ENUM(Tab)

    void opened() override;

    bool canOpenProfile() const;
    bool offersResourceHall() const;
    bool offersRoom() const;
    bool offersEmby() const;
    bool offersAnime() const;
    int playerCore() const;
    QString danmakuServer() const;
    bool isPluginMirrorEnabled() const;
    QString rightsNotice() const;

    Q_INVOKABLE void openProfile();
    /// The last tab that is left stays, and the person is told.
    Q_INVOKABLE void setTabShown(Tab tab, bool isShown);
    Q_INVOKABLE void choosePlayerCore(int core);
    Q_INVOKABLE void choosePluginMirror(bool isOn) { setPluginMirrorEnabled(isOn); }
    Q_INVOKABLE void openWebPage(const QString& path);
    Q_INVOKABLE void openAdminConsole();
    Q_INVOKABLE void askForDebugCode() { openDebugCodeDialog(); }
    Q_INVOKABLE void askToLogOut() { confirmLogout(); }

    /// Turns debug mode on for who knows the code of the developers.
    Task<> openDebugCodeDialog();
    Task<> confirmLogout();

signals:
    void changed();

private:
    Task<> activateDebugMode();
    Task<> setPluginMirrorEnabled(bool isOn);
};
