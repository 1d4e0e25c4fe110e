import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Ui

/// Offers somebody without a room a few videos to try one with.
Item {
    id: starter

    required property var entries

    signal refreshed
    signal chosen(var entry)

    Flickable {
        id: scroller

        anchors.fill: parent
        contentHeight: content.height
        boundsBehavior: Flickable.DragOverBounds
        T.ScrollBar.vertical: AppScrollBar {}

        Column {
            id: content

            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(scroller.width, Columns.forms) - 32
            topPadding: 32
            bottomPadding: 100

            RoundedBox {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 52
                height: 52
                radius: 26
                color: Theme.primary
                endColor: Theme.tertiary

                Icon {
                    anchors.centerIn: parent
                    name: "movie"
                    color: Theme.onPrimary
                }
            }
            AppText {
                width: parent.width
                topPadding: 16
                text: "还没有开场"
                font.pixelSize: 22
                font.weight: Font.Black
                horizontalAlignment: Text.AlignHCenter
            }
            AppText {
                width: parent.width
                topPadding: 4
                bottomPadding: 22
                text: "选一部体验片，马上开一间放映厅试试"
                color: Theme.onSurfaceVariant
                wrapMode: Text.Wrap
                horizontalAlignment: Text.AlignHCenter
            }
            RowLayout {
                width: parent.width
                spacing: 10

                AppText {
                    text: "体验片单"
                    color: Theme.onSurfaceVariant
                    font.pixelSize: 12
                    font.weight: Font.Bold
                    font.letterSpacing: 2
                }
                Divider { Layout.fillWidth: true }
            }
            Item { width: 1; height: 10 }
            Repeater {
                model: starter.entries

                StarterEntryRow {
                    required property var modelData

                    width: content.width
                    entry: modelData
                    onChosen: starter.chosen(modelData)
                }
            }
            TextButton {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: Navigator.knows("StarterGuidePage")
                text: "想看自己的内容？查看接入方式 →"
                onClicked: Navigator.show("StarterGuidePage")
            }
        }
    }
    RefreshArea {
        anchors.fill: parent
        flickable: scroller
        hasButton: false
        onRefreshed: starter.refreshed()
    }
}
