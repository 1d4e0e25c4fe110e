import QtQuick
import Kivora.Ui

/// One block of a screen that the service describes. What a tap asks for comes out of `acted`.
Loader {
    id: renderer

    /// As ActivityPage and HomePromoBanner give it.
    required property var block
    property bool isCompact: false
    /// A banner that can be dismissed has a button for it.
    property bool hasDismiss: false

    signal acted(var action)
    signal dismissed

    sourceComponent: ({ banner, card, text, image: picture, buttons, bullets, notice, divider, spacer })[block?.type] ?? null

    Component {
        id: banner

        BannerBlock {
            block: renderer.block
            isCompact: renderer.isCompact
            hasDismiss: renderer.hasDismiss && renderer.block.isDismissible
            onActed: action => renderer.acted(action)
            onDismissed: renderer.dismissed()
        }
    }
    Component {
        id: card

        CardBlock {
            block: renderer.block
            isCompact: renderer.isCompact
            onActed: action => renderer.acted(action)
        }
    }
    Component {
        id: text

        TextBlock {
            block: renderer.block
            isCompact: renderer.isCompact
        }
    }
    Component {
        id: picture

        PictureBlock {
            block: renderer.block
            isCompact: renderer.isCompact
            onActed: action => renderer.acted(action)
        }
    }
    Component {
        id: buttons

        BlockButtons {
            buttons: renderer.block.buttons
            onActed: action => renderer.acted(action)
        }
    }
    Component {
        id: bullets

        BlockBullets { bullets: renderer.block.bullets }
    }
    Component {
        id: notice

        NoticeBlock {
            block: renderer.block
            onActed: action => renderer.acted(action)
        }
    }
    Component {
        id: divider

        Item {
            implicitHeight: renderer.isCompact ? 16 : 24

            Divider {
                anchors.verticalCenter: parent.verticalCenter
                width: parent.width
            }
        }
    }
    Component {
        id: spacer

        Item { implicitHeight: renderer.block.height ?? 16 }
    }
}
