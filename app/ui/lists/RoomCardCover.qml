import QtQuick
import Kivora.Ui

/// The cover of a room that has no picture: its title on colours that tell where the video comes from.
Item {
    id: cover

    required property string title
    property string detail
    required property string sourceLabel
    /// Which colours the source has: "site", "anime", "server" or any other.
    required property string tone
    /// The size of everything on it; 1 is that of the room's own card.
    property real zoom: 1
    /// Kept free for what the card shows at its lower edge.
    property real bottomInset: 0
    property real radius: 0
    /// Of the corners on the right, where they differ.
    property real rightRadius: radius

    readonly property bool isNeutral: title === sourceLabel && detail !== ""
    /// The two ends of the gradient and what stands on it.
    readonly property var colours: isNeutral
        ? [Theme.surfaceContainerHigh, Theme.surfaceContainerHighest, Theme.onSurface] : bySource()
    readonly property real titleSize: {
        const length = [...title].length
        return (length <= 4 ? 21 : length <= 8 ? 18 : 15.5) * zoom
    }

    function bySource(): var {
        switch (tone) {
        case "site":
            return [Theme.tertiaryContainer, Qt.tint(Theme.tertiaryContainer, Qt.alpha(Theme.tertiary, 0.3)),
                    Theme.onTertiaryContainer]
        case "anime":
            return [Theme.secondaryContainer, Theme.tertiaryContainer, Theme.onSecondaryContainer]
        case "server":
            return [Theme.primaryContainer, Qt.tint(Theme.primaryContainer, Qt.alpha(Theme.primary, 0.3)),
                    Theme.onPrimaryContainer]
        default:
            return [Theme.secondaryContainer,
                    Qt.tint(Theme.secondaryContainer, Qt.alpha(Theme.secondary, 0.25)),
                    Theme.onSecondaryContainer]
        }
    }

    clip: true

    RoundedBox {
        anchors.fill: parent
        topLeftRadius: cover.radius
        bottomLeftRadius: cover.radius
        topRightRadius: cover.rightRadius
        bottomRightRadius: cover.rightRadius
        color: cover.colours[0]
        endColor: cover.colours[1]
    }
    Icon {
        x: cover.width - width * 0.72
        y: -8 * cover.zoom
        name: "movie"
        size: 92 * cover.zoom
        color: cover.colours[2]
        opacity: 0.1
    }
    Rectangle {
        x: 10 * cover.zoom
        y: 10 * cover.zoom
        visible: !cover.isNeutral && cover.sourceLabel !== ""
        width: Math.min(source.implicitWidth + 10, cover.width - 2 * x)
        height: source.implicitHeight + 2
        radius: 4
        color: "transparent"
        border.color: Qt.alpha(cover.colours[2], 0.6)

        AppText {
            id: source

            anchors.centerIn: parent
            width: parent.width - 10
            text: cover.sourceLabel
            font.pixelSize: 9.5 * Math.max(0.9, Math.min(1, cover.zoom))
            font.weight: Font.Bold
            color: Qt.alpha(cover.colours[2], 0.8)
        }
    }
    Column {
        x: 10 * cover.zoom
        width: cover.width - 2 * x
        anchors.bottom: parent.bottom
        anchors.bottomMargin: cover.bottomInset + 10 * cover.zoom
        spacing: 3

        AppText {
            width: parent.width
            text: cover.title
            wrapMode: Text.Wrap
            maximumLineCount: cover.zoom >= 1 ? 4 : 3
            lineHeight: 1.2 * font.pixelSize
            lineHeightMode: Text.FixedHeight
            font.pixelSize: cover.titleSize
            font.weight: Font.Black
            color: cover.colours[2]
        }
        AppText {
            width: parent.width
            visible: text !== ""
            text: cover.detail
            wrapMode: Text.Wrap
            maximumLineCount: 2
            font.pixelSize: 11
            color: Qt.alpha(cover.colours[2], 0.7)
        }
    }
}
