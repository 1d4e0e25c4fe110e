import QtQuick
import QtQuick.Templates as T
import Kivora.Account
import Kivora.Ui

/// The screen of somebody who is signed out.
AppPage {
    id: view

    readonly property bool isWide: width >= 600
    readonly property real sideMargin: 28

    hasBar: false
    title: auth.isRegistering ? AppStrings.text("注册", "Create an account") : AppStrings.text("登录", "Sign in")
    Component.onCompleted: {
        if (route?.name === "/register")
            auth.showForm(1)
        entrance.start()
        Qt.callLater(auth.showPendingSignInError)
    }

    AuthPage {
        id: auth
        onModeChanged: (isRegistering ? registration : login).forceActiveFocus()
    }

    AuthBackdrop { anchors.fill: parent }

    Flickable {
        id: scroller

        // A narrow window has its own buttons above the content.
        anchors { fill: parent; topMargin: view.isWide ? 0 : DesktopWindow.topInset }
        clip: !view.isWide
        contentWidth: width
        contentHeight: Math.max(height, card.height + 2 * card.margin)
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}
        opacity: 0
        NumberAnimation {
            id: entrance
            target: scroller
            property: "opacity"
            to: 1
            duration: Motion.duration(550)
            easing: Theme.curveOut
        }

        Rectangle {
            id: card

            readonly property real margin: view.isWide ? 16 : 0

            anchors.horizontalCenter: parent.horizontalCenter
            y: Math.max(margin, (scroller.height - height) / 2)
            width: Math.min(view.width, 420 + 2 * view.sideMargin)
            height: column.height + column.y + (view.isWide ? 32 : 40)
            radius: view.isWide ? 32 : 0
            color: !view.isWide ? "transparent"
                 : Theme.isDark ? Theme.surfaceContainerLow : Theme.surfaceContainerLowest

            SoftShadow {
                visible: view.isWide
                radius: card.radius
            }

            Column {
                id: column

                x: view.sideMargin
                // Below the way back, if there is one.
                y: view.isWide ? 40 : view.route ? 60 : 48
                width: parent.width - 2 * x

                AppIcon { size: 52 }
                Item { width: 1; height: 28 }
                AppText {
                    width: parent.width
                    text: auth.isRegistering ? AppStrings.text("创建账号", "Create your account")
                                             : AppStrings.text("欢迎回来", "Welcome back")
                    font.pixelSize: 28
                    font.weight: Font.Bold
                    Accessible.role: Accessible.Heading
                }
                Item { width: 1; height: 8 }
                AppText {
                    width: parent.width
                    text: auth.isRegistering ? AppStrings.text("注册 Kivora，隔多远都是同一个房间",
                                                               "However far apart, you share one room")
                                             : AppStrings.text("登录后和朋友一起看", "Sign in and watch with your friends")
                    color: Theme.onSurfaceVariant
                    wrapMode: Text.Wrap
                }
                Item { width: 1; height: 30 }

                T.TabBar {
                    id: tabs
                    width: parent.width
                    height: 40
                    enabled: !auth.isBusy
                    currentIndex: auth.isRegistering ? 1 : 0
                    onCurrentIndexChanged: auth.showForm(currentIndex)
                    contentItem: Row {
                        spacing: 28
                        Repeater { model: tabs.contentModel }
                    }
                    AuthTab { text: AppStrings.text("登录", "Sign in") }
                    AuthTab { text: AppStrings.text("注册", "Register") }
                }
                Rectangle {
                    width: parent.width
                    height: 1
                    color: Theme.outline
                    opacity: 0.5
                }
                Item { width: 1; height: 28 }

                Item {
                    width: parent.width
                    height: auth.isRegistering ? registration.implicitHeight : login.implicitHeight
                    Behavior on height { NumberAnimation { duration: Motion.duration(260); easing: Theme.curveOut } }

                    LoginForm {
                        id: login
                        width: parent.width
                        page: auth
                        focus: true
                        enabled: !auth.isRegistering
                        opacity: enabled ? 1 : 0
                        visible: opacity > 0
                        Behavior on opacity { NumberAnimation { duration: Motion.duration(180) } }
                    }
                    RegisterForm {
                        id: registration
                        width: parent.width
                        page: auth
                        enabled: auth.isRegistering
                        opacity: enabled ? 1 : 0
                        visible: opacity > 0
                        Behavior on opacity { NumberAnimation { duration: Motion.duration(180) } }
                    }
                }

                Item { width: 1; height: 24 }
                ConsentRow {
                    width: parent.width
                    page: auth
                }
                Item { width: 1; height: 24 }
                FilledButton {
                    readonly property string label: auth.isRegistering ? AppStrings.text("注册", "Create account")
                                                                       : AppStrings.text("登录", "Sign in")
                    width: parent.width
                    height: 52
                    radius: 14
                    font: Theme.titleMedium
                    // Written afterwards, the weight leaves the font's other properties as they are.
                    Component.onCompleted: font.weight = Font.DemiBold
                    enabled: !auth.isSendingCode
                    isBusy: auth.isSubmitting
                    spacing: isBusy ? 0 : 8
                    text: isBusy ? "" : label
                    Accessible.name: label
                    onClicked: auth.submitForm()
                }
            }
        }
    }

    IconButton {
        x: 8
        y: DesktopWindow.topInset + 8
        visible: view.route
        iconName: "arrow_back"
        text: AppStrings.text("返回", "Back")
        onClicked: view.route.back()
    }
}
