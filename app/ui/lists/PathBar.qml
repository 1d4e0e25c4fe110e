import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// Where one is in a tree of folders; each name leads back there:
///
///     PathBar { names: ["全部文件", "电影", "2026"]; onOpened: index => page.openFolder(index) }
///
/// A long path shows its end. With `isShort` it shows the first and the last two folders, and the others once
/// "…" between them is pressed.
Flickable {
    id: bar

    /// From the root to the folder that is open.
    required property var names
    property bool isShort: false

    readonly property string wholePath: names.join("\n")
    property bool isUnfolded: false
    readonly property bool isFolded: isShort && !isUnfolded && names.length > 3

    signal opened(int index)

    function showEnd(): void { contentX = Math.max(0, contentWidth - width) }

    implicitHeight: 40
    contentWidth: row.width
    contentHeight: height
    boundsBehavior: Flickable.StopAtBounds
    clip: true
    Accessible.role: Accessible.List
    Accessible.name: AppStrings.text("路径", "Path")
    onWholePathChanged: isUnfolded = false
    onContentWidthChanged: Qt.callLater(showEnd)
    onWidthChanged: Qt.callLater(showEnd)

    Row {
        id: row

        height: bar.height

        Repeater {
            model: bar.names

            Row {
                id: step

                required property string modelData
                required property int index
                readonly property bool isOpen: index === bar.names.length - 1
                /// Stands for all that are hidden.
                readonly property bool isRest: bar.isFolded && index === 1

                height: row.height
                visible: !bar.isFolded || index < 2 || index > bar.names.length - 3

                Icon {
                    anchors.verticalCenter: parent.verticalCenter
                    visible: step.index > 0
                    name: "chevron_right"
                    size: 18
                    color: Theme.outline
                }
                T.AbstractButton {
                    id: folder

                    anchors.verticalCenter: parent.verticalCenter
                    implicitWidth: Math.min(220, label.implicitWidth + 16)
                    implicitHeight: 32
                    text: step.isRest ? "…" : step.modelData
                    enabled: !step.isOpen
                    hoverEnabled: true
                    focusPolicy: Qt.StrongFocus
                    Accessible.name: step.isRest ? AppStrings.text("显示完整路径", "Show the whole path") : text
                    onClicked: {
                        if (step.isRest)
                            bar.isUnfolded = true
                        else
                            bar.opened(step.index)
                    }

                    EnterPresses {}
                    HandCursor {}

                    background: InkOverlay {
                        radius: 8
                        isPressed: folder.down
                        isHovered: folder.hovered
                        isFocused: folder.visualFocus
                    }
                    contentItem: AppText {
                        id: label

                        text: folder.text
                        font.pixelSize: 14
                        font.weight: step.isOpen ? Font.DemiBold : Font.Normal
                        color: step.isOpen ? Theme.onSurface : Theme.onSurfaceVariant
                        horizontalAlignment: Text.AlignHCenter
                        verticalAlignment: Text.AlignVCenter
                        Accessible.ignored: true
                    }
                }
            }
        }
    }
}
