import QtQuick
import Kivora.Ui

/// A window's content without the window, for pictures of what opens over a page.
Item {
    id: page

    readonly property var names: OverlaySamples.all.map((sample, index) => "over-" + index + "-" + (sample.view ?? "notice"))

    function show(index: var) { OverlaySamples.show(OverlaySamples.all[index]) }

    NavigationHost {
        id: navigation
        anchors.fill: parent
        root: SamplePage {}
    }
    NoticeHost { anchors.fill: parent }
    TitleBar {
        width: parent.width
        isOnDark: Theme.isDark || navigation.isTopAlwaysDark
    }
}
