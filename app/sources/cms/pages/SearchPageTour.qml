import QtQuick
import Kivora.Ui

/// Shows a newcomer once what one part of the page is for: all else lies in shadow.
FocusLayer {
    id: tour

    required property Item target
    readonly property rect hole: {
        const corner = target.mapToItem(tour, 0, 0)
        return Qt.rect(corner.x, corner.y, target.width, Math.min(target.height, target.contentHeight + 24))
    }
    readonly property color shade: Qt.alpha(Theme.primary, 0.8)

    signal ended

    focus: true
    Accessible.role: Accessible.Dialog
    Accessible.name: "搜索源列表"
    Component.onCompleted: done.forceActiveFocus(Qt.OtherFocusReason)
    Keys.onEscapePressed: ended()

    // What lies below is out of reach meanwhile.
    MouseArea {
        anchors.fill: parent
        hoverEnabled: true
        onWheel: wheel => wheel.accepted = true
    }
    Rectangle {
        x: tour.hole.x - border.width
        y: tour.hole.y - border.width
        width: tour.hole.width + 2 * border.width
        height: tour.hole.height + 2 * border.width
        radius: Theme.radiusLarge + border.width
        color: "transparent"
        border.width: tour.width + tour.height
        border.color: tour.shade
    }
    SurfaceCard {
        x: tour.hole.x + tour.hole.width + 16
        y: tour.hole.y
        width: Math.min(380, tour.width - x - 16)
        color: Theme.surface

        Column {
            spacing: 12

            AppText {
                width: parent.width
                text: "搜索源列表"
                font: Theme.titleLarge
                wrapMode: Text.Wrap
                Accessible.role: Accessible.Heading
            }
            Repeater {
                model: ["这里是搜索源列表。当一个搜索源找不到你想要的影片时，可以点击其他搜索源尝试搜索。",
                        "不同的搜索源收录的影视资源不同，建议多尝试几个搜索源！"]

                AppText {
                    required property string modelData

                    width: parent.width
                    text: modelData
                    color: Theme.onSurfaceVariant
                    wrapMode: Text.Wrap
                }
            }
            Row {
                spacing: 8

                FilledButton {
                    id: done

                    text: "明白了"
                    onClicked: tour.ended()
                }
                TextButton {
                    text: "跳过"
                    onClicked: tour.ended()
                }
            }
        }
    }
}
