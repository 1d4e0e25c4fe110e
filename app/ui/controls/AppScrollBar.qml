import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// The bar of everything that scrolls: ListView { T.ScrollBar.vertical: AppScrollBar {} }
///
/// It is a thin line that tells how much more follows, and grows below the pointer. Below a row of cards it fades when
/// nothing moves: one that is cut off tells as much. It stands clear of the window's edge, where a press would resize
/// the window.
T.ScrollBar {
    id: root

    property color color: Theme.onSurface
    readonly property bool isWide: hovered || pressed

    implicitWidth: 16
    implicitHeight: 16
    padding: 2
    rightPadding: orientation === Qt.Vertical ? 6 : 2
    bottomPadding: orientation === Qt.Vertical ? 2 : 6
    minimumSize: Math.min(0.5, 32 / Math.max(1, orientation === Qt.Vertical ? height : width))
    // What is a sum of heights may come out a trace less than their sum.
    visible: policy !== T.ScrollBar.AlwaysOff && size < 0.9995
    hoverEnabled: true

    contentItem: Item {
        implicitWidth: 8
        implicitHeight: 8
        opacity: root.orientation === Qt.Vertical || root.active ? 1 : 0
        Behavior on opacity {
            SequentialAnimation {
                PauseAnimation { duration: root.active ? 0 : 600 }
                NumberAnimation { duration: Theme.durationMedium }
            }
        }

        Rectangle {
            property real thickness: root.isWide ? 8 : 4

            x: root.orientation === Qt.Vertical ? parent.width - thickness : 0
            y: root.orientation === Qt.Vertical ? 0 : parent.height - thickness
            width: root.orientation === Qt.Vertical ? thickness : parent.width
            height: root.orientation === Qt.Vertical ? parent.height : thickness
            radius: thickness / 2
            color: root.color
            opacity: root.pressed ? 0.5 : root.isWide ? 0.4 : 0.25
            Behavior on thickness { NumberAnimation { duration: Theme.durationShort } }
        }
    }
}
