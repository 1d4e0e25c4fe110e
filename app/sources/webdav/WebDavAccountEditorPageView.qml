import QtQuick
import QtQuick.Layouts
import Kivora.Ui
import Kivora.Webdav

/// Connects to a WebDAV server, adds an account or changes one. Closes with true once it is saved.
AppPage {
    id: view

    property bool addNew: false
    property string accountId
    readonly property bool isEdit: accountId !== ""
    property bool isAdvancedOpen: false

    title: isEdit ? "编辑WebDAV账号" : addNew ? "添加WebDAV账号" : "连接WebDAV服务器"
    scroller: body

    WebDavAccountEditorPage {
        id: page
        addNew: view.addNew
        accountId: view.accountId
        onSaved: view.route.close(true)
    }
    Connections {
        target: view.route
        function onIsClosingChanged() { page.giveUp() }
    }

    ScrollingBody {
        id: body

        property real entrance: 0

        maximumWidth: Columns.forms
        sideMargin: 20
        spacing: 16
        opacity: entrance
        transform: Translate { y: (1 - body.entrance) * body.height / 10 }
        NumberAnimation on entrance {
            to: 1
            duration: Motion.duration(600)
            easing.type: Easing.OutCubic
        }

        RowLayout {
            width: parent.width
            spacing: 16

            ShapedIcon {
                iconName: "cloud_sync"
                size: 56
            }
            TileText {
                title: view.isEdit ? "编辑WebDAV账号信息" : "连接到您的WebDAV服务器"
                titleSize: Theme.titleLarge.pixelSize
                subtitle: view.isEdit ? "修改账号信息并测试连接" : view.addNew ? "添加新的WebDAV账号" : "输入服务器信息以访问您的文件"
                subtitleSize: 14
            }
        }
        SurfaceCard {
            width: parent.width
            visible: page.problem !== ""
            radius: Theme.radiusMedium
            color: Theme.errorContainer

            RowLayout {
                spacing: 12

                Icon {
                    name: "error"
                    isOutlined: true
                    color: Theme.onErrorContainer
                }
                AppText {
                    Layout.fillWidth: true
                    text: page.problem
                    color: Theme.onErrorContainer
                    wrapMode: Text.Wrap
                }
            }
        }
        FormTextField {
            width: parent.width
            focus: true
            enabled: !page.isBusy
            field: page.server
            nextField: user
            leadingIcon: "cloud"
            label: "服务器地址"
            placeholderText: "https://dav.example.com"
            characters: Qt.ImhUrlCharactersOnly
        }
        FormTextField {
            id: user
            width: parent.width
            enabled: !page.isBusy
            field: page.username
            nextField: password
            leadingIcon: "person"
            label: "用户名"
        }
        FormTextField {
            id: password
            width: parent.width
            enabled: !page.isBusy
            field: page.password
            leadingIcon: "lock"
            label: "密码"
            isPassword: true
            onAccepted: page.submit()
        }
        ActionTile {
            width: parent.width
            radius: 16
            iconName: "settings"
            title: "高级选项"
            Accessible.checkable: true
            Accessible.checked: view.isAdvancedOpen
            onClicked: view.isAdvancedOpen = !view.isAdvancedOpen

            Icon {
                name: "chevron_right"
                rotation: view.isAdvancedOpen ? 90 : 0
                Behavior on rotation { NumberAnimation { duration: Motion.duration(300) } }
            }
        }
        Item {
            width: parent.width
            height: view.isAdvancedOpen ? advanced.height : 0
            visible: height > 0
            clip: true
            Behavior on height { NumberAnimation { duration: Motion.duration(300); easing.type: Easing.InOutQuad } }

            Column {
                id: advanced

                width: parent.width
                spacing: 12

                AppText {
                    text: "选择服务器类型"
                    font: Theme.titleSmall
                }
                RowLayout {
                    width: parent.width
                    spacing: 12

                    ServerTypeCard {
                        isChosen: page.serverType === "alist"
                        enabled: !page.isBusy
                        iconName: "storage"
                        title: "AList"
                        subtitle: "AList网盘管理器"
                        onClicked: page.serverType = "alist"
                    }
                    ServerTypeCard {
                        isChosen: page.serverType === "custom"
                        enabled: !page.isBusy
                        iconName: "tune"
                        title: "自定义"
                        subtitle: "自定义WebDAV服务配置"
                        onClicked: page.serverType = "custom"
                    }
                }
                FormTextField {
                    width: parent.width
                    enabled: !page.isBusy
                    field: page.path
                    leadingIcon: "folder"
                    label: "WebDAV路径"
                    placeholderText: "/dav"
                    characters: Qt.ImhUrlCharactersOnly
                    onAccepted: page.submit()
                }
            }
        }
        FilledButton {
            width: parent.width
            iconName: view.isEdit ? "save" : "cloud_sync"
            text: view.isEdit ? "保存并测试连接" : "连接"
            isBusy: page.isBusy
            onClicked: page.submit()
        }
    }
}
