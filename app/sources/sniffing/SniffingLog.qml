import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// What the browser has been doing, the newest line last and in view.
Column {
    id: root

    required property var lines

    signal copyRequested

    spacing: 8

    AccentLabel {
        width: parent.width
        label: "解析日志"

        TextButton {
            text: "复制日志"
            onClicked: root.copyRequested()
        }
    }
    SurfaceCard {
        width: parent.width
        radius: Theme.radiusMedium
        padding: 12

        Flickable {
            id: scroller

            implicitHeight: Math.min(contentHeight, 176)
            contentHeight: column.height
            boundsBehavior: Flickable.StopAtBounds
            clip: true
            T.ScrollBar.vertical: AppScrollBar {}
            onContentHeightChanged: toEnd.restart()

            NumberAnimation {
                id: toEnd

                target: scroller
                property: "contentY"
                to: Math.max(0, scroller.contentHeight - scroller.height)
                duration: Motion.duration(300)
                easing.type: Easing.OutCubic
            }
            Column {
                id: column

                width: scroller.width
                spacing: 2

                Repeater {
                    model: root.lines

                    AppText {
                        required property string modelData

                        width: column.width
                        text: modelData
                        font { family: "monospace"; pixelSize: 12 }
                        color: /ERROR|错误/.test(modelData) ? Theme.error
                               : /视频源|video/.test(modelData) ? Theme.primary : Theme.onSurfaceVariant
                        wrapMode: Text.Wrap
                    }
                }
            }
        }
    }
}
