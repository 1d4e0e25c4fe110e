import QtQuick
import Kivora.QuarkBrowser
import Kivora.Ui

/// Where some videos of the drive go. Closes with the "room" and the "quality".
SheetFrame {
    id: sheet

    /// Records of one's own rooms.
    required property var rooms
    property var fids: []
    property string initialQuality: "super"

    head: SheetHead {
        title: "选择目标房间"
        subtitle: "将 " + sheet.fids.length + " 个视频追加到播放列表"
    }

    QuarkQualityProbe {
        id: probe

        fids: sheet.fids
        quality: sheet.initialQuality
    }
    Column {
        x: 16
        width: parent.width - 32
        spacing: 8
        bottomPadding: 16

        SectionTitle {
            width: parent.width
            title: "清晰度"
        }
        QuarkQualityProbePanel {
            width: parent.width
            bottomPadding: 8
            probe: probe
        }
        Repeater {
            model: sheet.rooms
            delegate: RoomPickTile {
                required property var modelData

                width: parent?.width ?? 0
                room: modelData
                isTappable: !probe.isProbing
                onClicked: sheet.route.close({ room: modelData, quality: probe.quality })
            }
        }
    }
}
