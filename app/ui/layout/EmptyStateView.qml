import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// What a page shows in place of content: nothing here, nothing found, something went wrong. The children
/// are the buttons that help.
Flickable {
    id: view

    default property alias actions: buttons.data
    required property string iconName
    required property string title
    property string message
    property bool isCompact: false

    readonly property real sidePadding: isCompact ? 16 : 24
    readonly property real endPadding: isCompact ? 16 : 40

    implicitWidth: 440
    implicitHeight: column.implicitHeight + 2 * endPadding
    contentHeight: implicitHeight
    boundsBehavior: Flickable.StopAtBounds
    interactive: contentHeight > height
    clip: interactive
    T.ScrollBar.vertical: AppScrollBar {}

    Column {
        id: column

        x: (view.width - width) / 2
        y: Math.max(view.endPadding, (view.height - height) / 2)
        width: Math.min(view.width, 440) - 2 * view.sidePadding

        ShapedIcon {
            anchors.horizontalCenter: parent.horizontalCenter
            iconName: view.iconName
            isOutlined: true
            size: view.isCompact ? 56 : 88
            iconSize: view.isCompact ? 28 : 36
        }
        AppText {
            width: column.width
            topPadding: view.isCompact ? 16 : 24
            text: view.title
            wrapMode: Text.Wrap
            font.pixelSize: view.isCompact ? Theme.titleMedium.pixelSize : Theme.titleLarge.pixelSize
            font.weight: Font.Bold
            horizontalAlignment: Text.AlignHCenter
            Accessible.role: Accessible.Heading
        }
        AppText {
            width: column.width
            topPadding: 8
            visible: text !== ""
            text: view.message
            wrapMode: Text.Wrap
            color: Theme.onSurfaceVariant
            horizontalAlignment: Text.AlignHCenter
        }
        Item {
            width: column.width
            height: buttons.visible ? buttons.height + (view.isCompact ? 16 : 24) : 0

            Flow {
                id: buttons

                // A Flow cannot centre its lines, so it is as wide as the widest and centred itself.
                readonly property real widestLine: {
                    let widest = 1
                    let line = -spacing
                    for (let i = 0; i < children.length; ++i) {
                        if (!children[i].visible)
                            continue
                        const added = children[i].implicitWidth + spacing
                        line = line + added > column.width ? added - spacing : line + added
                        widest = Math.max(widest, line)
                    }
                    return widest
                }

                anchors.horizontalCenter: parent.horizontalCenter
                anchors.bottom: parent.bottom
                width: Math.min(column.width, widestLine)
                visible: children.length > 0
                spacing: 8
            }
            // A small one stands beside other things. A button may appear later than the text.
            FirstChoice {
                among: buttons
                visible: !view.isCompact && buttons.widestLine > 1
            }
        }
    }
}
