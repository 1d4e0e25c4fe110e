import QtQuick
import Kivora.Ui

/// A band of light that runs over the SkeletonBlocks inside, from the upper left to the lower right:
///
///     SkeletonShimmer {
///         Column { spacing: 8; SkeletonBlock { width: 200; height: 14 } … }
///     }
Item {
    id: root

    property bool isRunning: true
    property int period: 1500
    /// Where the middle of the band is: 0 is the upper left corner, 1 the lower right one.
    readonly property real position: -1 + 3 * sweep
    readonly property color highlight: Theme.isDark ? Theme.outlineVariant : Theme.surfaceContainer

    property real sweep: 0

    implicitWidth: childrenRect.width
    implicitHeight: childrenRect.height

    EndlessRun {
        target: root
        property: "sweep"
        duration: root.period
        easing.type: Easing.InOutSine
        isAllowed: root.isRunning
    }
}
