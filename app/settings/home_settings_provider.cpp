/*
 * Keeps the person's choice of home tabs and works out which of them are shown. The constructor
 * sets the defaults, then load() reads the stored record, or the older single keys when there is
 * none. The wish in wanted_ stays apart from what is offered, which is asked anew at each read, so
 * a tab that the configuration withdraws keeps its stored wish. choose() stores a change at once,
 * while applyTabVisibility() changes only memory until save() is called.
 */
#include "app/settings/home_settings_provider.h"

#include "app/core/outside_addresses.h"
#include "platform/text/enum_text.h"
#include "platform/text/log.h"

namespace {
const QString settingsKey = QStringLiteral("home_settings");
const QString hallHiddenKey = QStringLiteral("resource_hall_hidden_default_v1");

QString describe(const HomeSettingsProvider::Tabs& tabs) {
    const auto truth = [](bool value) { return value ? QStringLiteral("true") : QStringLiteral("false"); };
    return QStringLiteral("resourceHall=%1, room=%2, profile=%3, emby=%4, anime=%5")
        .arg(truth(tabs.resourceHall), truth(tabs.room), truth(tabs.profile), truth(tabs.emby),
             truth(tabs.anime));
}
} // namespace

HomeSettingsProvider::HomeSettingsProvider(Preferences& preferences, const AppConfigProvider& config,
                                           const Navigator& navigator)
    : preferences_(preferences)
    , config_(config)
    , navigator_(navigator)
    , tmdbProxy_(OutsideAddresses::tmdbProxyHost) {
    // What is offered depends on the configuration, so its change is passed on for the show
    // properties to be read again.
    connect(&config, &AppConfigProvider::changed, this, &HomeSettingsProvider::changed);
    // load() falls back on tmdbProxy_, which must hold its default by now.
    load();
}

void HomeSettingsProvider::load() {
    const Tabs byDefault;
    if (const auto stored = preferences_.record(settingsKey)) {
        wanted_ = {.resourceHall = flagAt(*stored, "showResourceHall", byDefault.resourceHall),
                   .room = flagAt(*stored, "showRoom", byDefault.room),
                   .profile = flagAt(*stored, "showProfile", byDefault.profile),
                   .emby = flagAt(*stored, "showEmby", byDefault.emby),
                   .anime = flagAt(*stored, "showAnime", byDefault.anime)};
        tmdbProxy_ = textAt(*stored, "tmdbProxy", tmdbProxy_);
    } else {
        logLine(QStringLiteral("使用旧格式设置"));
        // No older key is read for anime; left out here, it takes the default of Tabs, which is
        // true.
        wanted_ = {.resourceHall =
                       preferences_.boolean("show_resource_hall").value_or(byDefault.resourceHall),
                   .room = preferences_.boolean("show_room").value_or(byDefault.room),
                   .profile = preferences_.boolean("show_profile").value_or(byDefault.profile),
                   .emby = preferences_.boolean("show_emby").value_or(byDefault.emby)};
        tmdbProxy_ = preferences_.text("tmdb_proxy").value_or(tmdbProxy_);
        // Writes the record, so that the next start takes the branch above.
        save();
    }
    // The resource hall became a tab that people ask for; it was once shown to all.
    if (!preferences_.boolean(hallHiddenKey).value_or(false)) {
        // Happens once: the mark set below keeps later starts from undoing a person's choice to
        // show the hall.
        wanted_.resourceHall = false;
        preferences_.set(hallHiddenKey, true);
        save();
    }
    logLine(QStringLiteral("最终设置状态: %1, resourcePageType=%2")
                .arg(describe(wanted_), memberText(resourcePageType())));
}

void HomeSettingsProvider::save() {
    preferences_.setRecord(settingsKey, Json{{"showResourceHall", wanted_.resourceHall},
                                             {"showRoom", wanted_.room},
                                             {"showProfile", wanted_.profile},
                                             {"showEmby", wanted_.emby},
                                             {"showAnime", wanted_.anime},
                                             {"resourcePageType", memberText(resourcePageType())},
                                             {"tmdbProxy", tmdbProxy_}});
    emit changed();
}

void HomeSettingsProvider::applyTabVisibility(const Tabs& tabs) {
    wanted_ = tabs;
    emit changed();
}

bool HomeSettingsProvider::isOffered(const char* page, const char* feature, bool byDefault) const {
    // A tab without a page stays out even in debug mode, which overrides only the feature flag.
    if (!navigator_.knows(QLatin1String(page)))
        return false;
    return config_.isDebugModeActive() || config_.isFeatureEnabled(QLatin1String(feature), byDefault);
}

bool HomeSettingsProvider::choose(bool Tabs::*tab, bool show) {
    // Counts the tabs shown now, without profile, which has no setter. With room and emby shown
    // the sum is 2 and one may go; after that it is 1 and hiding is refused.
    if (!show && showResourceHall() + showRoom() + showEmby() + showAnime() < 2)
        return false;
    wanted_.*tab = show;
    save();
    return true;
}
