import QtQuick
import Kivora.Ui

/// Runs a property from 0 to 1 again and again, and rests while nobody can see it:
/// EndlessRun { target: root; property: "progress"; duration: 1000 }
NumberAnimation {
    id: root

    property bool isAllowed: true
    readonly property Sight sight: Sight { item: root.target as Item }

    from: 0
    to: 1
    loops: Animation.Infinite
    running: true
    paused: !sight.isSeen || !isAllowed
}
