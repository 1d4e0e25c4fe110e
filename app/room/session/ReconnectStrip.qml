import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Says over the chat that the room connects anew.
Rectangle {
    id: strip

    required property int attempts
    readonly property bool hasFailed: attempts >= 10

    signal retried

    implicitHeight: 40
    color: Theme.errorContainer
    Accessible.role: Accessible.AlertMessage
    Accessible.name: label.text

    RowLayout {
        anchors { fill: parent; leftMargin: 16; rightMargin: 8 }
        spacing: 10

        ProgressRing {
            visible: !strip.hasFailed
            size: 16
            color: Theme.onErrorContainer
        }
        AppText {
            id: label

            Layout.fillWidth: true
            text: strip.hasFailed ? "连接失败，请检查网络" : "连接断开，正在重新连接(" + strip.attempts + "/10)..."
            font: Theme.bodySmall
            color: Theme.onErrorContainer
        }
        TextButton {
            visible: strip.hasFailed
            text: "重试"
            // Whoever writes below goes on.
            focusPolicy: Qt.TabFocus
            onClicked: {
                // It goes, and would still be pressed by the space bar.
                if (activeFocus)
                    nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason)
                strip.retried()
            }
        }
    }
}
