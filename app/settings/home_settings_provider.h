#pragma once

#include "app/core/app_config_provider.h"
#include "app/core/navigator.h"

/// Which tabs the home page shows: those that have a page, that the service offers and that the person wants.
/// One of those that can be chosen always stays. A tab that the service takes back for a day returns as the
/// person had it. In debug mode all are offered. App-wide.
class HomeSettingsProvider : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(HomeSettingsProvider)
    Q_PROPERTY(bool showResourceHall READ showResourceHall WRITE setShowResourceHall NOTIFY changed)
    Q_PROPERTY(bool showRoom READ showRoom WRITE setShowRoom NOTIFY changed)
    Q_PROPERTY(bool showProfile READ showProfile NOTIFY changed)
    Q_PROPERTY(bool showEmby READ showEmby WRITE setShowEmby NOTIFY changed)
    Q_PROPERTY(bool showAnime READ showAnime WRITE setShowAnime NOTIFY changed)

public:
    /// The kinds of resource page there have been; all settings come down to resourceMain.
    enum ResourcePageType { resourceHall, resourceMain, resourceTmdb };
    Q_ENUM(ResourcePageType)

    struct Tabs {
        bool resourceHall = false;
        bool room = true;
        bool profile = true;
        bool emby = true;
        bool anime = true;
    };

    HomeSettingsProvider(Preferences& preferences, const AppConfigProvider& config,
                         const Navigator& navigator);

    /// Whether there is such a tab to choose.
    bool offersResourceHall() const { return isOffered("CmsSourcePage", "resource_hall", false); }
    bool offersRoom() const { return isOffered("RoomListPage", "room"); }
    bool offersEmby() const { return isOffered("EmbyHomePage", "emby"); }
    bool offersAnime() const { return navigator_.knows("AnimeTabPage"); }

    bool showResourceHall() const { return wanted_.resourceHall && offersResourceHall(); }
    bool showRoom() const { return wanted_.room && offersRoom(); }
    bool showProfile() const { return wanted_.profile && isOffered("MePage", "profile"); }
    bool showEmby() const { return wanted_.emby && offersEmby(); }
    bool showAnime() const { return wanted_.anime && offersAnime(); }

    /// False, and nothing changes, when it is the last one that is left.
    Q_INVOKABLE bool setShowResourceHall(bool show) { return choose(&Tabs::resourceHall, show); }
    Q_INVOKABLE bool setShowRoom(bool show) { return choose(&Tabs::room, show); }
    Q_INVOKABLE bool setShowEmby(bool show) { return choose(&Tabs::emby, show); }
    Q_INVOKABLE bool setShowAnime(bool show) { return choose(&Tabs::anime, show); }

    /// Replaces the person's choice; save() keeps it.
    void applyTabVisibility(const Tabs& tabs);
    void save();

    ResourcePageType resourcePageType() const { return resourceMain; }
    const QString& tmdbProxy() const { return tmdbProxy_; }

signals:
    void changed();

private:
    void load();
    bool isOffered(const char* page, const char* feature, bool byDefault = true) const;
    bool choose(bool Tabs::*tab, bool show);

    Preferences& preferences_;
    const AppConfigProvider& config_;
    const Navigator& navigator_;
    Tabs wanted_;
    QString tmdbProxy_;
};
