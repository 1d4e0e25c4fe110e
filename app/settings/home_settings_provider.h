#pragma once

#include "app/core/app_config_provider.h"

/// Which tabs the home page shows: those that the person wants and the service offers. A tab that the
/// service takes back for a day returns as the person had it. In debug mode all are offered. App-wide.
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

    HomeSettingsProvider(Preferences& preferences, const AppConfigProvider& config);

    bool showResourceHall() const { return wanted_.resourceHall && isOffered("resource_hall", false); }
    bool showRoom() const { return wanted_.room && isOffered("room"); }
    bool showProfile() const { return wanted_.profile && isOffered("profile"); }
    bool showEmby() const { return wanted_.emby && isOffered("emby"); }
    bool showAnime() const { return wanted_.anime; }

    Q_INVOKABLE void setShowResourceHall(bool show) { choose(&Tabs::resourceHall, show); }
    Q_INVOKABLE void setShowRoom(bool show) { choose(&Tabs::room, show); }
    Q_INVOKABLE void setShowEmby(bool show) { choose(&Tabs::emby, show); }
    Q_INVOKABLE void setShowAnime(bool show) { choose(&Tabs::anime, show); }

    /// Replaces the person's choice; save() keeps it.
    void applyTabVisibility(const Tabs& tabs);
    void save();

    ResourcePageType resourcePageType() const { return resourceMain; }
    const QString& tmdbProxy() const { return tmdbProxy_; }

signals:
    void changed();

private:
    void load();
    bool isOffered(const char* feature, bool byDefault = true) const;
    void choose(bool Tabs::*tab, bool show);

    Preferences& preferences_;
    const AppConfigProvider& config_;
    Tabs wanted_;
    QString tmdbProxy_;
};
