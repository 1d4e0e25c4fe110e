import QtQuick
import Kivora.Core
import Kivora.Shell
import Kivora.Ui

/// The classic home: a tab for each thing that the person wants to have at hand.
HomeFrame {
    id: view

    required property HomeShellPage page
    property AppPage profile: null
    /// The upper edge of the window, where its buttons are.
    readonly property bool isAlwaysDark: isProfile && !hasSidePanel && (profile?.isAlwaysDark ?? false)
    readonly property bool isProfile: page.selectedPage === "MePage"

    groups: page.groups
    selectedIndex: page.selectedTab
    hasTopShade: !isAlwaysDark
    onSelected: index => page.selectTab(index)
    bottomBar: HomeTabBar {
        tabs: view.page.tabs
        current: view.page.selectedTab
        onSelected: index => view.choose(index)
    }

    Repeater {
        model: view.page.allTabs

        Loader {
            id: tab

            required property var modelData
            readonly property bool isCurrent: modelData.page === view.page.selectedPage
            readonly property bool isOffered: view.page.tabs.some(tab => tab.page === modelData.page)
            property bool wasShown: false

            onIsCurrentChanged: if (isCurrent) wasShown = true
            Component.onCompleted: {
                setSource(modelData.view, modelData.arguments)
                wasShown = isCurrent
            }

            anchors.fill: parent
            focus: isCurrent
            visible: isCurrent
            active: isOffered && wasShown
            onLoaded: {
                item.focus = true
                if (modelData.page === "MePage")
                    view.profile = item as AppPage
            }

            // The side panel has the same ways on.
            Binding {
                target: tab.item
                when: tab.modelData.page === "MePage"
                property: "hasTopBar"
                value: !view.hasSidePanel
            }
        }
    }
}
