import QtQuick
import Kivora.Ui

/// A coloured box or a picture with a headline, all of it one button when it leads somewhere.
PressableCard {
    id: banner

    required property var block
    required property bool isCompact
    required property bool hasDismiss

    readonly property bool hasImage: block.image !== undefined
    readonly property real rightMargin: hasDismiss ? 44 : 18
    readonly property color ink: block.foreground ?? (hasImage ? "white" : Theme.onSecondaryContainer)

    signal acted(var action)
    signal dismissed

    text: [block.title, block.subtitle].filter(Boolean).join(", ")
    radius: 16
    padding: 0
    color: block.background ?? Theme.secondaryContainer
    foreground: ink
    isTappable: block.action !== undefined
    implicitHeight: {
        const wanted = texts.implicitHeight + 32
        if (hasImage)
            return Math.max(wanted, block.height ?? (isCompact ? 100 : 150))
        return block.height ?? Math.max(wanted, isCompact ? 84 : 108)
    }
    onClicked: acted(block.action)

    Item {
        clip: true

        RemoteImage {
            anchors.fill: parent
            visible: banner.hasImage
            source: banner.block.image ?? ""
            placeholder: Item {}
            errorView: Item {}
            Accessible.ignored: true
        }
        Rectangle {
            anchors.fill: parent
            visible: banner.hasImage
            gradient: Gradient {
                orientation: Gradient.Horizontal
                GradientStop { position: 0; color: Qt.rgba(0, 0, 0, 0.7) }
                GradientStop { position: 1; color: "transparent" }
            }
        }
        Column {
            id: texts

            anchors.verticalCenter: parent.verticalCenter
            x: 18
            width: parent.width - x - banner.rightMargin - (banner.isTappable ? 32 : 0)
            spacing: 4

            BlockBadge {
                width: Math.min(implicitWidth, texts.width)
                visible: text !== ""
                text: banner.block.badge ?? ""
                tint: banner.ink
            }
            AppText {
                width: texts.width
                topPadding: banner.block.badge ? 4 : 0
                visible: text !== ""
                text: banner.block.title ?? ""
                color: banner.ink
                font.pixelSize: banner.isCompact ? 17 : 20
                font.weight: Font.ExtraBold
                lineHeight: 1.25
                wrapMode: Text.Wrap
                maximumLineCount: 4
            }
            AppText {
                width: texts.width
                visible: text !== ""
                text: banner.block.subtitle ?? ""
                color: Qt.alpha(banner.ink, 0.86)
                font.pixelSize: banner.isCompact ? 13 : 14
                lineHeight: 1.35
                wrapMode: Text.Wrap
                maximumLineCount: 4
            }
        }
        Icon {
            anchors { right: parent.right; rightMargin: banner.rightMargin; verticalCenter: parent.verticalCenter }
            visible: banner.isTappable
            name: "arrow_forward"
            size: 20
            color: banner.ink
        }
        IconButton {
            anchors { top: parent.top; right: parent.right; margins: 4 }
            visible: banner.hasDismiss
            iconName: "close"
            iconSize: 18
            size: 32
            text: "关闭"
            contentColor: Qt.alpha(banner.ink, 0.9)
            onClicked: banner.dismissed()
        }
    }
}
