import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// A text in Markdown, written by servers and other people: the first 10,000 characters of it. It is as high
/// as its content, can be selected, loads no pictures, and opens only links that are safe to open.
Item {
    id: view

    property alias text: layout.markdown
    property alias mostMarks: layout.mostMarks
    /// A press beside the links leads somewhere, too; then no text can be selected.
    property bool isTappable: false

    signal tapped

    implicitWidth: body.implicitWidth
    implicitHeight: body.height

    MarkdownLayout {
        id: layout

        document: body.textDocument
    }
    Repeater {
        model: layout.marks

        Item {
            id: mark

            required property var modelData

            x: modelData.x
            y: modelData.y
            width: modelData.width
            height: modelData.height

            Rectangle {
                visible: mark.modelData.kind === "bullet"
                x: 8
                y: 8
                width: 5
                height: 5
                radius: 2.5
                color: Theme.primary
            }
            AppText {
                visible: mark.modelData.kind === "number"
                y: mark.modelData.baseline - baselineOffset
                width: 18
                text: mark.modelData.text
                font.pixelSize: 15
                font.weight: Font.DemiBold
                color: Theme.primary
                elide: Text.ElideNone
                horizontalAlignment: Text.AlignRight
            }
            Rectangle {
                visible: mark.modelData.kind === "quote"
                y: -4
                width: 3
                height: mark.height + 8
                color: Qt.alpha(Theme.primary, 0.55)
            }
            Rectangle {
                visible: mark.modelData.kind === "code"
                y: -12
                width: mark.width
                height: mark.height + 24
                radius: 8
                color: Theme.surfaceContainerHigh
                border.color: Qt.alpha(Theme.outline, 0.6)
            }
            Rectangle {
                visible: mark.modelData.kind === "rule"
                anchors.verticalCenter: parent.verticalCenter
                width: mark.width
                height: 1
                color: Theme.outlineVariant
            }
        }
    }
    SelectableText {
        id: body

        width: view.width
        textFormat: TextEdit.RichText
        font.pixelSize: 15
        Accessible.name: layout.plainText
        onLinkActivated: link => LinkActions.openLink(link)

        HoverHandler {
            enabled: body.hoveredLink !== ""
            cursorShape: Qt.PointingHandCursor
        }
    }
    // The pointer finds the links by itself; these are for the keyboard.
    Repeater {
        model: layout.links

        T.AbstractButton {
            id: link

            required property var modelData
            readonly property rect first: modelData.areas[0] ?? Qt.rect(0, 0, 0, 0)

            x: first.x
            y: first.y
            width: first.width
            height: first.height
            text: modelData.text
            containmentMask: Nowhere
            Accessible.role: Accessible.Link
            Accessible.name: text
            onClicked: LinkActions.openLink(modelData.target)

            EnterPresses {}

            Repeater {
                model: link.visualFocus ? link.modelData.areas : []

                Rectangle {
                    required property rect modelData

                    x: modelData.x - link.x - 3
                    y: modelData.y - link.y - 1
                    width: modelData.width + 6
                    height: modelData.height + 2
                    radius: 4
                    color: "transparent"
                    border.width: 2
                    border.color: Theme.secondary
                }
            }
        }
    }
    MouseArea {
        anchors.fill: parent
        visible: view.isTappable
        cursorShape: Qt.PointingHandCursor
        onClicked: {
            if (body.hoveredLink !== "")
                LinkActions.openLink(body.hoveredLink)
            else
                view.tapped()
        }
    }
}
