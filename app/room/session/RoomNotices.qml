import QtQuick
import QtQml.Models
import Kivora.RoomSession
import Kivora.Ui

/// Short messages over a room: what the owner did, what was put right. Each goes by itself.
Item {
    id: notices

    required property RoomState room

    Connections {
        target: notices.room

        function onNoticed(text: string, icon: string, style: string): void {
            shown.append({ text: text, icon: icon, style: style })
        }
    }
    ListModel { id: shown }

    Column {
        x: 20
        y: 0.6 * parent.height
        width: parent.width - 40
        spacing: 8

        Repeater {
            model: shown

            RoomNotice {
                id: notice

                required property int index

                width: parent.width
                onExpired: shown.remove(notice.index)
            }
        }
    }
}
