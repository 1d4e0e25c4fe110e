import QtQuick
import Kivora.Ui

/// One picture that is zoomed between "fits into the area" and three times "covers it", about the pointer,
/// and moved with the pointer.
Item {
    id: area

    required property string source
    /// As PictureItem has them.
    property alias headers: image.headers
    property alias cacheKey: image.cacheKey
    property alias maxBytes: image.maxBytes
    readonly property bool hasFailed: image.status === PictureItem.Error
    /// 1 while the whole picture is seen.
    property real zoom: 1
    readonly property size fitted: {
        const picture = image.pictureSize
        const scale = Math.min(width / picture.width, height / picture.height)
        return picture.width > 0 ? Qt.size(picture.width * scale, picture.height * scale) : Qt.size(width, height)
    }
    readonly property real mostZoom: 3 * Math.max(width / fitted.width, height / fitted.height)

    signal tapped
    /// Drawn aside while the whole picture was seen: 1 asks for the next one, -1 for the one before.
    signal swiped(int by)

    function reset() { zoomAt(1, width / 2, height / 2) }
    function zoomBy(factor: real) { zoomAt(zoom * factor, width / 2, height / 2) }

    /// Keeps the spot of the picture that lies under x and y where it is.
    function zoomAt(wanted: real, x: real, y: real) {
        const next = Math.max(1, Math.min(mostZoom, wanted))
        const growth = next / zoom
        const left = x - (x - image.x) * growth
        const top = y - (y - image.y) * growth
        zoom = next
        place(left, top)
    }

    function place(x: real, y: real) {
        // The picture itself may still have its last size.
        const freeWidth = width - fitted.width * zoom
        const freeHeight = height - fitted.height * zoom
        image.x = freeWidth >= 0 ? freeWidth / 2 : Math.max(freeWidth, Math.min(0, x))
        image.y = freeHeight >= 0 ? freeHeight / 2 : Math.max(freeHeight, Math.min(0, y))
    }

    clip: true
    onSourceChanged: reset()
    onFittedChanged: reset()

    PictureItem {
        id: image

        width: area.fitted.width * area.zoom
        height: area.fitted.height * area.zoom
        source: area.source
        isFullSize: true
        fadeDuration: Theme.durationMedium
    }

    ProgressRing {
        anchors.centerIn: parent
        visible: image.status === PictureItem.Loading
        color: "white"
    }
    Icon {
        anchors.centerIn: parent
        visible: area.hasFailed
        name: "broken_image"
        isOutlined: true
        size: 48
        color: "#8AFFFFFF"
    }

    MouseArea {
        property point grabbed
        property point pressedAt

        anchors.fill: parent
        cursorShape: area.zoom > 1 ? (pressed ? Qt.ClosedHandCursor : Qt.OpenHandCursor) : Qt.ArrowCursor
        onPressed: mouse => {
            pressedAt = Qt.point(mouse.x, mouse.y)
            grabbed = Qt.point(mouse.x - image.x, mouse.y - image.y)
        }
        // Not after moving the picture.
        onClicked: mouse => {
            if (Math.hypot(mouse.x - pressedAt.x, mouse.y - pressedAt.y) < 6)
                area.tapped()
        }
        onReleased: mouse => {
            const aside = mouse.x - pressedAt.x
            if (area.zoom === 1 && Math.abs(aside) > Math.max(60, 2 * Math.abs(mouse.y - pressedAt.y)))
                area.swiped(aside < 0 ? 1 : -1)
        }
        onPositionChanged: mouse => area.place(mouse.x - grabbed.x, mouse.y - grabbed.y)
        onDoubleClicked: mouse => area.zoomAt(area.zoom > 1 ? 1 : 2.5, mouse.x, mouse.y)
        onWheel: wheel => area.zoomAt(area.zoom * Math.pow(1.0015, wheel.angleDelta.y), wheel.x, wheel.y)
    }
    PinchHandler {
        property real lastScale: 1

        target: null
        onActiveChanged: lastScale = 1
        onActiveScaleChanged: {
            area.zoomAt(area.zoom * activeScale / lastScale, centroid.position.x, centroid.position.y)
            lastScale = activeScale
        }
    }
}
