import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Ui

/// What the service announces to every room. It fades in once the page has settled.
T.Control {
    id: banner

    required property string text

    horizontalPadding: 16
    verticalPadding: 8
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding
    Accessible.role: Accessible.AlertMessage
    Accessible.name: text

    SequentialAnimation on opacity {
        PropertyAction { value: 0 }
        PauseAnimation { duration: 500 }
        NumberAnimation {
            to: 1
            duration: Motion.duration(300)
            easing.type: Easing.BezierSpline
            easing.bezierCurve: [0.42, 0, 0.58, 1, 1, 1]
        }
    }

    background: Rectangle { color: Qt.alpha(Tones.announcement, 0.1) }
    contentItem: RowLayout {
        spacing: 12

        Icon {
            name: "campaign"
            size: 16
            color: Theme.primary
        }
        AppText {
            Layout.fillWidth: true
            text: banner.text
            wrapMode: Text.Wrap
            maximumLineCount: 4
            font.pixelSize: 13
            color: Theme.primary
            Accessible.ignored: true
        }
    }
}
