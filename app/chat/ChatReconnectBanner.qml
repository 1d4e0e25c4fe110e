import QtQuick
import Kivora.Ui

/// Dims the picture while the room connects anew. Only its button takes clicks.
Rectangle {
    id: banner

    required property int attempt
    property int maxAttempts: 10
    readonly property bool hasFailed: attempt >= maxAttempts

    signal retried

    color: Qt.alpha("black", 0.55)
    Accessible.role: Accessible.AlertMessage
    Accessible.name: label.text

    // The player's own button in the middle is no good now.
    Rectangle {
        anchors.centerIn: parent
        width: message.width + 48
        height: message.height + 40
        radius: Theme.radiusLarge
        color: Qt.alpha("black", 0.92)
    }
    Column {
        id: message

        anchors.centerIn: parent
        width: Math.min(label.implicitWidth, parent.width - 80)
        spacing: 14

        ProgressRing {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: !banner.hasFailed
            size: 32
            color: "white"
        }
        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: banner.hasFailed
            name: "cloud_off"
            size: 32
            color: "white"
        }
        AppText {
            id: label

            width: parent.width
            text: banner.hasFailed ? "连接失败，请检查网络或刷新页面"
                                   : "连接断开，正在重新连接(" + banner.attempt + "/" + banner.maxAttempts + ")..."
            color: "white"
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
        }
        FilledButton {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: banner.hasFailed
            iconName: "refresh"
            text: "重试"
            // Whoever writes beside it goes on.
            focusPolicy: Qt.TabFocus
            onClicked: banner.retried()
        }
    }
}
