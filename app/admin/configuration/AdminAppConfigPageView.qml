import QtQuick
import Kivora.AdminConfiguration
import Kivora.Core
import Kivora.Ui

AppPage {
    id: view

    title: "应用配置管理"
    scroller: body
    actions: IconButton {
        iconName: "refresh"
        text: "刷新配置"
        enabled: !config.isBusy
        onClicked: config.reload()
    }

    AdminAppConfigPage {
        id: config

        onCloseRequested: view.route.close()
    }
    Loader {
        // Until then there is nothing to edit.
        active: config.isLoaded
        sourceComponent: UnsentText {
            route: view.route
            place: "configuration"
            texts: [config.unsaved]
            onFound: texts => config.unsaved = texts[0]
        }
    }
    Binding {
        target: view.route
        property: "holdsBack"
        value: config.holdsEdits
    }
    Connections {
        target: view.route
        function onBackRequested() { config.leave() }
    }

    ScrollingBody {
        id: body

        anchors.bottomMargin: bar.height
        visible: config.isLoaded && !config.isBusy
        sideMargin: 16
        spacing: 20

        FeatureSection { width: parent.width; page: config }
        AnnouncementSection { width: parent.width; page: config }
        StateSection { width: parent.width; page: config }
        NewcomerSection { width: parent.width; page: config }
        CardSection {
            width: parent.width
            title: "积分配置"

            NumberField {
                label: "每日签到积分"
                helperText: "用户每日签到可获得的积分数量"
                isLive: true
                value: config.points
                onEdited: points => config.points = points
                onAccepted: if (isValid) config.points = typed
            }
        }
        CardSection {
            width: parent.width
            title: "内容审核"

            Column {
                spacing: 8

                AppText { text: "审核提示语" }
                ConfigTextArea {
                    width: parent.width
                    page: config
                    path: "content_moderation.prompt"
                    placeholderText: "在此输入审核提示语..."
                    minimumLines: 10
                    maximumLines: 10
                }
                AppText {
                    width: parent.width
                    text: "提示：这里设置的文本将用于指导AI进行内容审核。"
                    font: Theme.bodySmall
                    color: Theme.onSurfaceVariant
                    wrapMode: Text.Wrap
                }
            }
        }
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: config.isBusy
        label: "加载中"
    }
    EmptyStateView {
        anchors.fill: parent
        visible: !config.isLoaded && !config.isBusy
        iconName: "error_outline"
        title: "加载失败"

        TonalButton {
            iconName: "refresh"
            text: "重试"
            onClicked: config.reload()
        }
    }
    Rectangle {
        id: bar

        anchors.bottom: parent.bottom
        width: parent.width
        height: 72
        visible: config.isLoaded
        color: Theme.surfaceContainer

        ToastFloor {}
        FilledButton {
            anchors.centerIn: parent
            width: Math.min(parent.width, body.maximumWidth) - 32
            text: "保存配置"
            enabled: !config.isBusy || config.isSaving
            isBusy: config.isSaving
            onClicked: config.save()
        }
    }
}
