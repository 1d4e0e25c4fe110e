#pragma once

#include "app/core/screen.h"
#include "app/server_content/announcements/announcement_popups.h"
#include "app/shell/shell_destinations.h"
#include "platform/async/latest_run.h"

/// The home page: what the client does once somebody is signed in, and the tabs of the classic home. The new
/// home has its own state in NavigationRailShell. Owned by its view.
class HomeShellPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Until the service's configuration is applied, or could not be had.
    Q_PROPERTY(bool isInitialized READ isInitialized NOTIFY isInitializedChanged)
    /// Every tab that there is, in a list that never changes, so that the page of one lives on while others
    /// come and go.
    Q_PROPERTY(QVariantList allTabs READ allTabs CONSTANT)
    Q_PROPERTY(QVariantList tabs READ tabModel NOTIFY tabsChanged)
    /// The visible tabs for the side panel: {title, entries: [{index, destination}]}.
    Q_PROPERTY(QVariantList groups READ groups NOTIFY tabsChanged)
    Q_PROPERTY(int selectedTab READ selectedTab NOTIFY tabsChanged)
    Q_PROPERTY(QString selectedPage READ selectedPage NOTIFY tabsChanged)

public:
    bool isInitialized() const { return isInitialized_; }
    QVariantList allTabs() const { return asModel(allDestinations(context(), ShellPlace::tab)); }
    const ShellDestinations& tabs() const { return tabs_; }
    QVariantList tabModel() const { return asModel(tabs_); }
    QVariantList groups() const;
    int selectedTab() const { return selectedTab_; }
    QString selectedPage() const {
        return selectedTab_ < tabs_.size() ? tabs_[selectedTab_].page : QString();
    }

    /// Choosing the room tab, also once more, loads its list anew.
    Q_INVOKABLE void selectTab(int index);

    Task<> initializeApp();
    /// Never fails: nobody waits for it, and nobody misses it.
    Task<> reportUsageStats();
    /// Brings somebody who is new to the room tab, once.
    void checkStarterGuide();

signals:
    void isInitializedChanged();
    void tabsChanged();

private:
    void opened() override;
    void readTabs();
    /// Others ask for a section of the new home.
    void selectTabOfSection(int section);
    /// What follows from the configuration beside the tabs, which follow it by themselves.
    void applyServerFeatures();
    /// Asks for what is new since the last start; the home page is already there.
    Task<> refreshConfiguration();
    /// The service may have been unable to say so when they signed in.
    Task<> learnWhoThisIs();
    /// Administrators go on, or nobody could end it.
    bool isClosedForMaintenance() const;
    /// The notice stays for as long as the service is being worked on.
    Task<> followMaintenance();

    std::unique_ptr<AnnouncementPopups> popups_;
    QPointer<Route> maintenance_;
    LatestRun noticing_;
    std::unique_ptr<Timer> maintenanceWatch_;
    ShellDestinations tabs_;
    int selectedTab_ = 0;
    bool isInitialized_ = false;
};
