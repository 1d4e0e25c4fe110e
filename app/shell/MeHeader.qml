import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Shell
import Kivora.Ui

/// Who is signed in, over a picture of theirs, with the ways that are used most.
Item {
    id: header

    required property MePage page
    property bool hasTopBar: false
    required property Flickable flickable

    /// What scrolls is gone before it reaches the window's buttons.
    function opacityAt(y: real): real {
        return hasTopBar ? Math.max(0, Math.min(1, (y - flickable.contentY - DesktopWindow.topInset) / 24)) : 1
    }

    height: content.height

    MeHeaderWavePainter {
        anchors.fill: parent
        isDark: Theme.isDark
        wave: Qt.alpha(Theme.primary, Theme.isDark ? 0.16 : 0.1)
        sheen: Qt.alpha("white", Theme.isDark ? 0.05 : 0.16)
        shade: Qt.alpha("black", Theme.isDark ? 0.2 : 0.08)
    }
    RemoteImage {
        anchors.fill: parent
        source: AuthSession.backgroundUrl
        visible: isShown
        mayChange: true
        fadeDuration: Motion.duration(260)
        Accessible.ignored: true
    }
    Rectangle {
        anchors.fill: parent
        color: Qt.alpha("black", AuthSession.backgroundUrl !== "" ? 0.46 : 0.2)
    }

    MeTopBar {
        y: DesktopWindow.topInset
        width: parent.width
        visible: header.hasTopBar
        opacity: header.opacityAt(y + 24)
        hasMessages: header.page.hasMessages
        flickable: header.flickable
    }
    Column {
        id: content

        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(parent.width, Columns.lists)
        topPadding: DesktopWindow.topInset + 70
        bottomPadding: 42
        spacing: 20

        Loader {
            width: parent.width
            opacity: header.opacityAt(y)
            sourceComponent: AuthSession.isLoading ? loading : AuthSession.username === "" ? missing : person
        }
        MeShortcuts {
            x: 20
            width: parent.width - 2 * x
            opacity: header.opacityAt(y)
            shortcuts: header.page.shortcuts
        }
    }

    Component {
        id: loading

        Item {
            implicitHeight: 74

            ProgressRing {
                anchors.centerIn: parent
                color: "white"
            }
        }
    }
    Component {
        id: missing

        ColumnLayout {
            spacing: 8

            Icon {
                Layout.alignment: Qt.AlignHCenter
                name: "error_outline"
                size: 40
                color: "white"
            }
            AppText {
                Layout.alignment: Qt.AlignHCenter
                text: AppStrings.text("无法加载用户信息", "Unable to load user information")
                color: "white"
            }
            TonalButton {
                Layout.alignment: Qt.AlignHCenter
                text: AppStrings.text("重试", "Retry")
                onClicked: header.page.reloadUser()
            }
        }
    }
    Component {
        id: person

        MeUserInfo { page: header.page }
    }
}
