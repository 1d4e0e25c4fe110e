import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// Where one is in a tree of folders; each name leads back there:
///
///     PathBar { names: ["全部文件", "电影", "2026"]; onOpened: index => page.openFolder(index) }
///
/// A long path shows its end.
Flickable {
    id: bar

    /// From the root to the folder that is open.
    required property var names

    signal opened(int index)

    function showEnd(): void { contentX = Math.max(0, contentWidth - width) }

    implicitHeight: 40
    contentWidth: row.width
    contentHeight: height
    boundsBehavior: Flickable.StopAtBounds
    clip: true
    Accessible.role: Accessible.List
    Accessible.name: AppStrings.text("路径", "Path")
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

                height: row.height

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
                    text: step.modelData
                    enabled: !step.isOpen
                    hoverEnabled: true
                    focusPolicy: Qt.StrongFocus
                    Accessible.name: text
                    onClicked: bar.opened(step.index)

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
