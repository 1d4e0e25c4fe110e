import QtQuick
import Kivora.Ui

/// Lets the person pick one of several bots; its answer is the id of the chosen one.
SheetFrame {
    id: sheet

    required property var candidates

    head: SheetHead {
        title: "召唤 Bot"
        subtitle: "选一个 Bot 进入房间，聊天里 @ 它即可回复"
    }

    SegmentedList {
        x: 16
        width: sheet.width - 32
        bottomPadding: 24

        Repeater {
            model: sheet.candidates

            SegmentedListItem {
                id: item

                required property var modelData
                required property int index
                readonly property string label: String(modelData.name ?? "").trim() || "Bot"

                TileInk {
                    focus: item.index === 0
                    text: item.label
                    horizontalPadding: 12
                    verticalPadding: 10
                    onClicked: sheet.route.close(String(item.modelData.id ?? ""))

                    Item {
                        implicitHeight: 44

                        ShapedIcon {
                            id: badge
                            size: 44
                            iconName: "smart_toy"
                            background: Theme.secondaryContainer
                            foreground: Theme.onSecondaryContainer
                        }
                        AppText {
                            anchors { left: badge.right; leftMargin: 12; right: chevron.left; rightMargin: 8; verticalCenter: parent.verticalCenter }
                            text: item.label
                            font: Theme.titleSmall
                            wrapMode: Text.Wrap
                            maximumLineCount: 2
                            elide: Text.ElideRight
                        }
                        Icon {
                            id: chevron
                            anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                            name: "chevron_right"
                            size: 20
                            color: Theme.onSurfaceVariant
                        }
                    }
                }
            }
        }
    }
}
