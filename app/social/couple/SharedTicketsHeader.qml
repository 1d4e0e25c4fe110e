import QtQuick
import QtQuick.Layouts
import Kivora.Couple
import Kivora.Ui

/// With whom one shares the list below, and how much.
RoundedBox {
    id: header

    required property SharedTicketsPage shared
    readonly property color ground: !shared.listsMovies ? Tones.card
                                  : Theme.isDark ? Theme.primaryContainer : Theme.primary
    readonly property color ink: shared.listsMovies ? "white" : Theme.onSurface

    implicitHeight: column.implicitHeight + 32
    radius: 24
    color: ground
    endColor: shared.listsMovies ? Tones.couple : ground

    ColumnLayout {
        id: column

        anchors { fill: parent; margins: 16 }
        spacing: 16

        RowLayout {
            spacing: 12

            Avatar {
                size: 48
                name: header.shared.partner.username || "T"
                source: header.shared.partner.avatarUrl
                color: Tones.couple
                textColor: "white"
                ringWidth: 2
                ringColor: "white"
            }
            TileText {
                title: "与 " + (header.shared.partner.username || "TA") + (header.shared.listsMovies ? " 一起" : " 的收藏")
                titleSize: 16
                titleColor: header.ink
                subtitle: (header.shared.listsMovies ? "共观看了 " : "共 ") + header.shared.total + " 部影片"
                subtitleSize: 13
                subtitleColor: Qt.alpha(header.ink, 0.85)
            }
        }
        RowLayout {
            visible: header.shared.statistics.length > 0
            spacing: 8

            Repeater {
                model: header.shared.statistics

                Rectangle {
                    id: tile

                    required property var modelData
                    required property int index
                    readonly property color ink: [Theme.primary, Tones.couple, Theme.tertiary][index]

                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    implicitHeight: count.implicitHeight + 36
                    radius: 12
                    color: Qt.alpha(ink, 0.1)
                    Accessible.role: Accessible.StaticText
                    Accessible.name: modelData.label + " " + modelData.count

                    AppText {
                        id: count

                        anchors { top: parent.top; topMargin: 8; horizontalCenter: parent.horizontalCenter }
                        text: tile.modelData.count
                        color: tile.ink
                        font.pixelSize: 22
                        font.weight: Font.ExtraBold
                        Accessible.ignored: true
                    }
                    AppText {
                        anchors { top: count.bottom; horizontalCenter: parent.horizontalCenter }
                        text: tile.modelData.label
                        color: tile.ink
                        font.pixelSize: 11
                        font.weight: Font.DemiBold
                        Accessible.ignored: true
                    }
                }
            }
        }
    }
}
