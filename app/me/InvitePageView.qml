import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Me
import Kivora.Ui

/// Brings friends to the client, and shows who brought the most.
AppPage {
    id: view

    property int tab: 0
    readonly property var people: tab === 0 ? page.invited : page.leaderboard

    title: "推广大厅"
    scroller: scroller

    InvitePage { id: page }

    SegmentedChoiceBar {
        id: tabs

        x: Math.max(0, (view.width - Columns.forms) / 2) + 16
        y: 8
        width: parent.width - 2 * x
        visible: scroller.visible
        options: [0, 1]
        labelOf: tab => tab === 0 ? "我的邀请" : "排行榜"
        selected: view.tab
        onChosen: tab => view.tab = tab
    }
    Flickable {
        id: scroller

        anchors { fill: parent; topMargin: tabs.y + tabs.height + 8 }
        visible: page.loading.isThere
        contentHeight: body.height
        clip: true
        T.ScrollBar.vertical: AppScrollBar {}

        ResponsiveBody {
            id: body

            width: scroller.width
            maximumWidth: Columns.forms
            sidePadding: 16
            topPadding: 8
            bottomPadding: 32

            ColumnLayout {
                spacing: 16

                SurfaceCard {
                    Layout.fillWidth: true
                    visible: view.tab === 0
                    padding: 24

                    ColumnLayout {
                        spacing: 12

                        IconTag {
                            iconName: "card_giftcard"
                            label: "我的邀请码"
                        }
                        SelectableText {
                            Layout.alignment: Qt.AlignHCenter
                            text: page.code || "—— — ———"
                            font.pixelSize: 32
                            font.weight: Font.Bold
                            font.letterSpacing: 6
                        }
                        FilledButton {
                            Layout.fillWidth: true
                            iconName: "content_copy"
                            text: "复制邀请码"
                            enabled: page.code !== ""
                            focus: true
                            onClicked: page.copyText(page.code, "邀请码已复制")
                        }
                    }
                }
                SurfaceCard {
                    Layout.fillWidth: true
                    visible: view.tab === 0

                    RowLayout {
                        spacing: 16

                        Icon { name: "download" }
                        TileText {
                            Layout.fillWidth: true
                            title: "应用下载链接"
                            subtitle: page.downloadAddress.replace(/^https?:\/\//, "")
                        }
                        IconButton {
                            iconName: "content_copy"
                            text: "复制下载链接"
                            onClicked: page.copyText(page.downloadAddress, "下载链接已复制")
                        }
                    }
                }
                SectionTitle {
                    Layout.fillWidth: true
                    visible: view.tab === 0 || page.leaderboard.length > 0
                    title: view.tab === 0 ? "邀请记录" : "邀请排行榜"
                    subtitle: view.tab === 1 ? "按成功邀请的人数排序"
                            : page.invited.length > 0 ? `已有 ${page.invited.length} 位好友通过你的邀请码注册`
                                                      : "好友通过邀请码注册后会出现在这里"
                }
                SegmentedList {
                    Layout.fillWidth: true

                    Repeater {
                        model: view.people

                        SegmentedListItem {
                            id: person

                            required property int index
                            required property var modelData

                            InviteRow {
                                rank: view.tab === 0 ? 0 : person.index + 1
                                name: person.modelData.name
                                detail: person.modelData.detail
                            }
                        }
                    }
                }
                EmptyStateView {
                    Layout.fillWidth: true
                    visible: view.people.length === 0
                    isCompact: view.tab === 0
                    iconName: view.tab === 0 ? "person_add" : "leaderboard"
                    title: view.tab === 0 ? "还没有邀请记录" : "暂无排行数据"
                    message: view.tab === 0 ? "" : "还没有人通过邀请码带来新用户"
                }
            }
        }
    }
    LoadingStates {
        anchors.fill: parent
        loading: page.loading
        errorIcon: "cloud_off"
        loadingText: "正在加载推广信息"
        onRetried: page.load()
    }
}
