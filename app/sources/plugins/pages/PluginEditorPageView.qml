import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.PluginsPages
import Kivora.Ui

/// Writes a rule for a site, or changes an installed one. Closes with true once it is saved.
AppPage {
    id: view

    property string pluginName

    title: page.isNew ? "创建插件" : "编辑插件"
    scroller: body
    actions: IconButton {
        iconName: "download"
        text: "导出配置"
        onClicked: page.exportRule()
    }

    PluginEditorPage {
        id: page
        pluginName: view.pluginName
        onCloseRequested: isSaved => view.route.close(isSaved)
    }
    UnsentText {
        route: view.route
        place: "rule/" + view.pluginName
        isNew: page.isNew
        texts: page.entries
        onFound: texts => page.entries = texts
    }
    Binding {
        target: view.route
        property: "holdsBack"
        value: true
    }
    Connections {
        target: view.route
        function onBackRequested(): void { page.leave() }
    }

    ScrollingBody {
        id: body

        anchors.bottomMargin: foot.height
        sideMargin: 16
        spacing: 16
        clip: true

        SurfaceCard {
            width: parent.width

            ColumnLayout {
                spacing: 4

                RowLayout {
                    spacing: 12

                    Icon { name: "code"; color: Theme.primary }
                    AppText {
                        Layout.fillWidth: true
                        text: "规则仓库"
                        font: Theme.titleMedium
                    }
                    TextButton {
                        iconName: "open_in_new"
                        text: "访问"
                        onClicked: page.openRepository()
                    }
                }
                AppText {
                    Layout.fillWidth: true
                    text: "编写完成后可以导出 JSON，并提交到 KivoraRules 与其他用户共享。"
                    color: Theme.onSurfaceVariant
                    wrapMode: Text.Wrap
                }
            }
        }
        RuleSection {
            width: parent.width
            iconName: "extension"
            title: "基本信息"
            subtitle: "规则标识与请求环境"
            page: page
            section: PluginEditorPage.Basics
        }
        RuleSection {
            width: parent.width
            iconName: "travel_explore"
            title: "站点与搜索"
            subtitle: "基础地址、搜索入口和请求头"
            page: page
            section: PluginEditorPage.Site

            SwitchTile {
                width: parent.width
                iconName: "send"
                title: "使用 POST 搜索"
                subtitle: "搜索请求会按表单参数提交"
                isOn: page.usePost
                onSwitched: value => page.usePost = value
            }
        }
        RuleSection {
            width: parent.width
            iconName: "manage_search"
            title: "搜索解析"
            subtitle: "定位搜索列表、标题和详情链接"
            page: page
            section: PluginEditorPage.Search
        }
        RuleSection {
            width: parent.width
            iconName: "playlist_play"
            title: "分集解析"
            subtitle: "配置线路容器和分集链接"
            page: page
            section: PluginEditorPage.Episodes
            above: SwitchTile {
                width: parent.width
                iconName: "smart_display"
                title: "无分集模式"
                subtitle: "详情页本身就是播放页时启用"
                isOn: page.noChapter
                onSwitched: value => page.noChapter = value
            }
        }
    }
    Rectangle {
        id: foot

        anchors.bottom: parent.bottom
        width: parent.width
        height: 72
        color: Theme.surface

        Divider { width: parent.width }
        FilledButton {
            anchors.centerIn: parent
            width: Math.min(parent.width, Columns.forms) - 32
            height: 48
            iconName: "save"
            text: page.isNew ? "创建规则" : "保存规则"
            isBusy: page.isSaving
            onClicked: page.save()
        }
        ToastFloor {}
    }
}
