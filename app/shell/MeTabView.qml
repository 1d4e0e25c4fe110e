import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Announcements
import Kivora.Core
import Kivora.Me
import Kivora.Shell
import Kivora.Ui
import Kivora.Update

/// The signed-in person and everything that is theirs.
AppPage {
    id: view

    hasBar: false
    title: AppStrings.text("我的", "Me")

    MeTab { id: me }

    Flickable {
        id: scroller

        anchors.fill: parent
        contentHeight: content.height
        T.ScrollBar.vertical: AppScrollBar {}

        Column {
            id: content

            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(scroller.width, Columns.lists)
            topPadding: DesktopWindow.topInset + 16
            bottomPadding: 32

            AccountHeader { width: parent.width }
            LatestAnnouncement { width: parent.width }
            Row {
                id: shortcuts

                x: 20
                width: parent.width - 2 * x
                topPadding: 20
                visible: me.shortcuts.length > 0

                Repeater {
                    model: me.shortcuts

                    TileInk {
                        id: shortcut

                        required property var modelData

                        width: shortcuts.width / me.shortcuts.length
                        verticalPadding: 12
                        radius: Theme.radiusLarge
                        text: modelData.label
                        onClicked: Navigator.show(modelData.page, modelData.arguments)

                        Column {
                            spacing: 8

                            Icon {
                                anchors.horizontalCenter: parent.horizontalCenter
                                name: shortcut.modelData.iconName
                                isOutlined: true
                            }
                            AppText {
                                width: parent.width
                                text: shortcut.text
                                font: Theme.labelMedium
                                horizontalAlignment: Text.AlignHCenter
                            }
                        }
                    }
                }
            }
            PressableCard {
                x: 20
                width: parent.width - 2 * x
                visible: Navigator.knows("CoupleSpacePage")
                text: "情侣空间"
                onClicked: Navigator.show("CoupleSpacePage")

                RowLayout {
                    spacing: 16

                    ShapedIcon {
                        iconName: "favorite"
                        size: 44
                        iconSize: 22
                    }
                    TileText {
                        title: "情侣空间"
                        subtitle: "时光相册 · 一起看过的片"
                    }
                    Icon { name: "chevron_right" }
                }
            }
            Repeater {
                model: me.groups

                LabeledSegmentedGroup {
                    id: group

                    required property var modelData

                    width: content.width
                    title: modelData.title

                    Repeater {
                        model: group.modelData.rows

                        SegmentedListItem {
                            id: row

                            required property var modelData

                            FeatureRow {
                                id: tile

                                readonly property bool hasPill: row.modelData.page === "CheckInPage" && CheckIn.isDone !== undefined

                                title: row.modelData.label
                                onClicked: Navigator.show(row.modelData.page, row.modelData.arguments)

                                CheckInPill { visible: tile.hasPill }
                                Icon {
                                    visible: !tile.hasPill
                                    name: "chevron_right"
                                }
                            }
                        }
                    }
                }
            }
            AnnouncementSection { width: parent.width }
            LabeledSegmentedGroup {
                width: parent.width
                title: AppStrings.text("其他", "More")
                visible: AppUpdate.newerText !== "" || me.others.length > 0

                Repeater {
                    model: AppUpdate.newerText !== "" ? [AppUpdate.newerText] : []

                    SegmentedListItem {
                        id: update

                        required property string modelData

                        FeatureRow {
                            title: AppStrings.text("有新版本", "New version")
                            subtitle: update.modelData
                            onClicked: AppUpdate.showNewer()

                            PillBadge { text: AppStrings.text("更新", "Update") }
                        }
                    }
                }
                Repeater {
                    model: me.others

                    SegmentedListItem {
                        id: other

                        required property var modelData

                        FeatureRow {
                            title: other.modelData.label
                            onClicked: Navigator.show(other.modelData.page, other.modelData.arguments)
                        }
                    }
                }
            }
        }
    }
    RefreshArea {
        anchors.fill: parent
        flickable: scroller
        isRefreshing: me.isRefreshing
        onRefreshed: me.refresh()
    }
}
