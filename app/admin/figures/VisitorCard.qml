import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Somebody who came today; a press shows on what.
SurfaceCard {
    id: card

    required property int index
    /// As VisitStatsPage gives them.
    required property var visitor
    property bool isOpen: false

    signal toggled

    radius: 24
    padding: 0

    Column {
        TileInk {
            width: parent.width
            padding: 16
            radius: card.radius
            text: `${card.visitor.name}，${card.visitor.lastVisit}，${card.visitor.amount}`
            Accessible.description: card.isOpen ? "收起" : "展开"
            onClicked: card.toggled()

            RowLayout {
                spacing: 12

                Rectangle {
                    implicitWidth: 36
                    implicitHeight: 36
                    radius: 18
                    color: Theme.secondaryContainer

                    AppText {
                        anchors.centerIn: parent
                        text: card.index + 1
                        font.pixelSize: 14
                        font.weight: Font.Bold
                        color: Theme.onSecondaryContainer
                    }
                }
                TileText {
                    title: card.visitor.name
                    subtitle: card.visitor.lastVisit
                }
                PillBadge { text: card.visitor.amount }
                Icon {
                    name: "expand_more"
                    size: 20
                    rotation: card.isOpen ? 180 : 0

                    Behavior on rotation { NumberAnimation { duration: Theme.durationShort } }
                }
            }
        }
        Column {
            width: parent.width
            height: card.isOpen ? implicitHeight : 0
            visible: height > 0
            clip: true
            leftPadding: 16
            rightPadding: 16
            bottomPadding: 16
            spacing: 8

            Behavior on height { NumberAnimation { duration: Theme.durationMedium; easing: Theme.curveInOut } }

            Repeater {
                model: card.visitor.details

                RowLayout {
                    id: detail

                    required property var modelData

                    width: card.width - 32
                    spacing: 8

                    Icon { name: detail.modelData.icon; isOutlined: true; size: 16; color: Theme.primary }
                    AppText { text: detail.modelData.label + ": "; color: Theme.onSurfaceVariant }
                    AppText {
                        Layout.fillWidth: true
                        text: detail.modelData.value
                        wrapMode: Text.Wrap
                        font.pixelSize: 14
                        font.weight: Font.Medium
                    }
                }
            }
        }
    }
}
