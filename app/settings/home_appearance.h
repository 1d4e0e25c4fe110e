#pragma once

#include "app/core/app_context.h"
#include "app/settings/setting.h"

/// How the product name is drawn on the home page. Stored by number.
class HomeWordmarkStyle : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    // QML finds no enumerator that begins with a small letter, but it does find a property.
    Q_PROPERTY(int splitTone READ splitToneStyle CONSTANT)
    Q_PROPERTY(int echo READ echoStyle CONSTANT)

public:
    /// Another version may have stored one that this does not know.
    enum Style : int { splitTone, echo };
    Q_ENUM(Style)

    static int splitToneStyle() { return splitTone; }
    static int echoStyle() { return echo; }
};

/// What the person chose about the look of the home page. App-wide; every page follows a change at once.
class HomeAppearance : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(HomeAppearance)
    Preferences& preferences_;

    /// The new home page in place of the one with tabs.
    SETTING(bool, homeV2Enabled, setHomeV2Enabled, "home_v2_enabled", true)
    /// Texts under the icons of its navigation.
    SETTING(bool, homeNavShowLabels, setHomeNavShowLabels, "home_v2_nav_show_labels", true)
    SETTING(HomeWordmarkStyle::Style, homeWordmarkStyle, setHomeWordmarkStyle, "home_wordmark_style_v1",
            HomeWordmarkStyle::splitTone)
    /// The message centre was opened once, so its dot has done its work.
    SETTING(bool, hasClickedMessageCenter, setHasClickedMessageCenter, "has_clicked_message_center", false)

public:
    explicit HomeAppearance(Preferences& preferences)
        : preferences_(preferences) {
        if (homeWordmarkStyle() != HomeWordmarkStyle::echo)
            homeWordmarkStyle_.value = HomeWordmarkStyle::splitTone;
    }

    Q_INVOKABLE void markMessageCenterVisited() { setHasClickedMessageCenter(true); }

signals:
    void changed();
};
