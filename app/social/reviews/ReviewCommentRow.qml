import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// What one person said about a review.
Item {
    id: row

    /// A ReviewComment.
    required property var item

    signal removed

    implicitHeight: content.implicitHeight + 24

    RowLayout {
        id: content

        anchors { left: parent.left; right: parent.right; verticalCenter: parent.verticalCenter }
        spacing: 10

        Avatar {
            Layout.alignment: Qt.AlignTop
            size: 30
            name: row.item.author
            source: row.item.avatar
        }
        ColumnLayout {
            Layout.fillWidth: true
            spacing: 4

            RowLayout {
                spacing: 8

                NameAndTime {
                    Layout.fillWidth: true
                    name: row.item.author
                    time: row.item.time
                }
                IconButton {
                    Layout.topMargin: -6
                    Layout.bottomMargin: -6
                    visible: row.item.canDelete
                    iconName: "delete_outline"
                    iconSize: 16
                    size: 28
                    text: "删除"
                    onClicked: row.removed()
                }
            }
            SelectableText {
                Layout.fillWidth: true
                text: row.item.content
                wrapMode: TextEdit.Wrap
            }
        }
    }
}
