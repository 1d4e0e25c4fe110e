import QtQuick
import QtQuick.Layouts
import Kivora.People
import Kivora.Ui

/// Who follows somebody, or whom they follow.
AppPage {
    id: view

    required property real userId
    required property string username
    required property string kind

    title: page.isFollowers ? "粉丝" : "关注"
    subtitle: page.summary

    FollowListPage {
        id: page

        userId: view.userId
        username: view.username
        kind: view.kind
    }

    PagedListView {
        id: list

        anchors.fill: parent
        sideMargin: 16
        topMargin: 8
        bottomMargin: 24
        pages: page.users
        emptyIcon: page.isFollowers ? "people" : "person_add"
        emptyTitle: page.isFollowers ? "还没有粉丝" : "还没有关注的人"
        emptyMessage: page.isFollowers ? "分享作品或去广场逛逛，会有人找到你" : "去用户搜索里找人关注"
        delegate: SegmentedListItem {
            id: row

            required property int index
            required property followedUser item

            width: list.rowWidth
            isFirst: index === 0
            isLast: index === list.count - 1

            TileInk {
                text: row.item.user.username
                horizontalPadding: 16
                verticalPadding: 12
                onClicked: page.open(row.item.user.userId, row.item.user.username)

                RowLayout {
                    spacing: 14

                    Avatar {
                        readonly property var tones: [Theme.primaryContainer, Theme.secondaryContainer,
                                                      Theme.tertiaryContainer, Theme.surfaceContainerHighest]

                        size: 48
                        name: row.item.user.username
                        source: row.item.user.avatarUrl
                        color: tones[row.item.user.userId % 4]
                        textColor: Theme.onSurface
                    }
                    ColumnLayout {
                        spacing: 2

                        PersonName {
                            Layout.fillWidth: true
                            name: row.item.user.username

                            PersonChip {
                                visible: row.item.user.isDeveloper
                                iconName: "code"
                                text: "开发者"
                            }
                            PersonChip {
                                visible: row.item.isSelf
                                text: "我"
                            }
                        }
                        AppText {
                            visible: text !== ""
                            text: row.item.since
                            font: Theme.bodySmall
                            color: Theme.onSurfaceVariant
                        }
                    }
                    PillBadge {
                        visible: text !== ""
                        text: row.item.relation
                        color: Theme.secondaryContainer
                        textColor: Theme.onSecondaryContainer
                    }
                }
            }
        }
    }
}
