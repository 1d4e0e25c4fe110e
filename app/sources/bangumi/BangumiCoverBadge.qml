import QtQuick
import Kivora.Ui

/// A few words on a cover: BangumiCoverBadge { color: "#ad000000"; text: "8.7"; iconName: "star" }
Rectangle {
    id: badge

    property string text
    property string iconName
    property color contentColor: "white"

    implicitWidth: Math.max(height, row.width + (text === "" ? 0 : 12))
    implicitHeight: 20
    radius: 999

    Row {
        id: row

        anchors.centerIn: parent
        spacing: 2

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            visible: badge.iconName !== ""
            name: badge.iconName
            size: 12
            color: badge.contentColor
        }
        AppText {
            visible: text !== ""
            text: badge.text
            color: badge.contentColor
            font.pixelSize: 11
            font.weight: Font.DemiBold
            Accessible.ignored: true
        }
    }
}
