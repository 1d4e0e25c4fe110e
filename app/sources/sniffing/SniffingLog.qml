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

        ListView {
            id: list

            /// Until somebody looks further up.
            property bool isAtEnd: true

            implicitHeight: Math.min(contentHeight, 176)
            model: root.lines
            spacing: 2
            boundsBehavior: Flickable.StopAtBounds
            clip: true
            reuseItems: true
            T.ScrollBar.vertical: AppScrollBar {}
            onMovementEnded: isAtEnd = atYEnd
            onContentHeightChanged: if (isAtEnd) Qt.callLater(positionViewAtEnd)

            delegate: AppText {
                required property string line

                width: ListView.view.width
                text: line
                font { family: "monospace"; pixelSize: 12 }
                color: /ERROR|错误/.test(line) ? Theme.error
                       : /视频源|video/.test(line) ? Theme.primary : Theme.onSurfaceVariant
                wrapMode: Text.Wrap
            }
        }
    }
}
