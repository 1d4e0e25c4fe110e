import QtQuick
import QtQuick.Layouts
import Kivora.QuarkBrowser
import Kivora.Ui

/// What can be done with the videos that are chosen in the drive.
Rectangle {
    id: bar

    required property QuarkDrivePage page
    required property Selection selection

    height: visible ? content.implicitHeight + 24 : 0
    color: Theme.surface

    Divider { width: parent.width }
    ToastFloor {}

    ColumnLayout {
        id: content

        anchors { fill: parent; margins: 12; leftMargin: 16; rightMargin: 16 }
        spacing: 8

        AppText {
            text: bar.page.selectionSummary(bar.selection.keys)
            font.pixelSize: 15
            font.weight: Font.Medium
        }
        RowLayout {
            spacing: 8
            enabled: bar.selection.count > 0

            FilledButton {
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                iconName: "video_call"
                text: "创建房间"
                onClicked: bar.page.createRoomOfChosen(bar.selection.keys)
            }
            TonalButton {
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                iconName: "add_to_queue"
                text: "导入到房间"
                onClicked: bar.page.appendChosen(bar.selection.keys)
            }
        }
    }
}
