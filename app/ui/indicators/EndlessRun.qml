import QtQuick

/// Runs a property from 0 to 1 again and again, and rests while nobody can see it:
/// EndlessRun { target: root; property: "progress"; duration: 1000 }
NumberAnimation {
    id: root

    property bool isAllowed: true
    readonly property Item item: target as Item
    readonly property bool isSeen: item && item.visible && item.Window.visibility !== Window.Hidden
                                   && item.Window.visibility !== Window.Minimized

    from: 0
    to: 1
    loops: Animation.Infinite
    running: true
    paused: !isSeen || !isAllowed
}
