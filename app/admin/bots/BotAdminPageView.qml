import QtQuick
import QtQuick.Layouts
import Kivora.AdminBots
import Kivora.Core
import Kivora.Ui

AppPage {
    id: view

    title: "房间 Bot 管理"
    actions: IconButton {
        iconName: "refresh"
        text: "刷新配置"
        enabled: !page.isLoading && !page.isSaving
        onClicked: page.refresh()
    }

    BotAdminPage {
        id: page

        onCloseRequested: view.route.close()
    }
    Loader {
        // Until then there is nothing to edit.
        active: page.isLoaded
        sourceComponent: UnsentText {
            route: view.route
            place: "bots"
            texts: page.unsaved
            onFound: texts => page.unsaved = texts
        }
    }
    Binding {
        target: view.route
        property: "holdsBack"
        value: page.holdsEdits || page.isSaving
    }
    Connections {
        target: view.route
        function onBackRequested() { page.leave() }
    }

    ScrollingBody {
        id: body

        visible: page.isLoaded && !page.isLoading
        sideMargin: 16
        spacing: 16

        BotOverviewCard {
            width: parent.width
            page: page
        }
        ProblemLine {
            width: parent.width
            text: page.accountsProblem
        }
        SummonCard {
            width: parent.width
            enabled: !page.isSaving
            page: page
        }
        RowLayout {
            width: parent.width
            enabled: !page.isSaving

            SectionTitle {
                Layout.fillWidth: true
                title: "Bot 列表"
                subtitle: "每个 Bot 的前三项是运行开关；详细配置里再设置默认驻守、指定房间和回复行为。"
            }
            TextButton {
                id: adding

                iconName: "add"
                text: "添加 Bot"
                onClicked: page.addBot()
            }
        }
        Repeater {
            model: page.bots
            // Who goes by keys was on its button, and would start from the top of the page.
            onItemRemoved: adding.focus = true

            BotCard {
                width: parent.width
                enabled: !page.isSaving
                onRemoved: page.removeBot(bot)
            }
        }
        SurfaceCard {
            width: parent.width
            visible: page.bots.count === 0
            enabled: !page.isSaving

            EmptyStateView {
                isCompact: true
                iconName: "smart_toy"
                title: "还没有 Bot"
                message: "添加后可为每个 Bot 分别配置用户、房间和回复策略。"

                FilledButton {
                    iconName: "add"
                    text: "添加第一个 Bot"
                    onClicked: page.addBot()
                }
            }
        }
        ModelServiceCard {
            width: parent.width
            enabled: !page.isSaving
            service: page.modelService
        }
        AppText {
            width: parent.width
            visible: page.isDirty
            text: "有未保存的修改"
            color: Theme.primary
        }
        FilledButton {
            width: parent.width
            iconName: "save"
            text: page.isSaving ? "保存中…" : "保存全部 Bot 配置"
            isBusy: page.isSaving
            onClicked: page.submit()
        }
    }
    RefreshArea {
        anchors.fill: body
        flickable: body
        hasButton: false
        visible: !page.isLoading
        enabled: !page.isSaving
        onRefreshed: page.refresh()
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: page.isLoading
        label: "加载中"
    }
    EmptyStateView {
        anchors.fill: parent
        visible: !page.isLoading && !page.isLoaded
        iconName: "error_outline"
        title: "加载失败"
        message: page.problem

        TonalButton {
            iconName: "refresh"
            text: "重试"
            onClicked: page.refresh()
        }
    }
}
