import QtQuick
import Kivora.Core
import Kivora.Ui

/// A message at the upper edge of its parent, for screens whose lower edge is taken, such as a player's.
/// Whoever creates it takes it away again: StatusBanner { message: "已断开投屏"; tone: SnackTone.warning }
Rectangle {
    id: root

    property string message
    property int tone: SnackTone.info
    readonly property bool isError: tone === SnackTone.error
    readonly property color contentColor: isError ? Theme.onErrorContainer : Theme.inverseOnSurface

    anchors {
        left: parent ? parent.left : undefined; leftMargin: 16
        right: parent ? parent.right : undefined; rightMargin: 16
        top: parent ? parent.top : undefined; topMargin: DesktopWindow.topInset + 12
    }
    implicitHeight: label.height + 24
    radius: Theme.radiusMedium
    color: isError ? Theme.errorContainer : Theme.inverseSurface
    Accessible.role: Accessible.AlertMessage
    Accessible.name: message

    transform: Translate { id: shift }
    ParallelAnimation {
        running: true
        NumberAnimation {
            target: root
            property: "opacity"
            from: 0
            to: 1
            duration: Motion.duration(220)
            easing.type: Easing.OutCubic
        }
        NumberAnimation {
            target: shift
            property: "y"
            from: -0.3 * root.height
            to: 0
            duration: Motion.duration(220)
            easing.type: Easing.OutCubic
        }
    }

    SoftShadow { radius: root.radius; blur: 16; drop: 4; strength: 0.18 }

    Icon {
        x: 14
        anchors.verticalCenter: parent.verticalCenter
        size: 20
        isOutlined: true
        name: ["check_circle", "warning_amber", "error", "info"][root.tone]
        color: root.contentColor
    }
    AppText {
        id: label
        x: 46
        anchors.verticalCenter: parent.verticalCenter
        width: parent.width - x - 14
        text: root.message
        color: root.contentColor
        font.pixelSize: 14
        wrapMode: Text.Wrap
        lineHeight: 1.4 * font.pixelSize
        lineHeightMode: Text.FixedHeight
        Accessible.ignored: true
    }
}
