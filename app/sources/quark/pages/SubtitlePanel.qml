import QtQuick
import QtQuick.Layouts
import Kivora.QuarkPages
import Kivora.Ui

/// The sub-titles that are known for the film, and the way to others.
Column {
    id: panel

    required property QuarkVideoPage page

    spacing: 12

    AppText {
        width: parent.width
        visible: panel.page.subtitles.entries.length === 0
        text: "没有自动匹配到字幕，可以到网盘目录里手动挑一个"
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
    SegmentedList {
        width: parent.width

        Repeater {
            model: panel.page.subtitles.entries
            delegate: SegmentedListItem {
                id: row

                required property int index
                required property var modelData
                readonly property bool isCurrent: index === panel.page.subtitles.current

                ActionTile {
                    title: row.modelData.name || "字幕"
                    iconName: row.isCurrent ? "radio_button_checked" : "radio_button_unchecked"
                    Accessible.role: Accessible.RadioButton
                    Accessible.checkable: true
                    Accessible.checked: row.isCurrent
                    onClicked: panel.page.subtitles.choose(row.index)

                    AppText {
                        text: row.modelData.type.toUpperCase()
                        color: Theme.onSurfaceVariant
                        font.pixelSize: 12
                    }
                }
            }
        }
    }
    TonalButton {
        iconName: "folder_open"
        text: "从网盘选择字幕"
        onClicked: panel.page.pickDriveSubtitle()
    }
    AppText {
        width: parent.width
        text: "字幕在播放器里切换；这里选中的会作为默认字幕，并记住给下一次播放"
        color: Theme.onSurfaceVariant
        font.pixelSize: 12
        wrapMode: Text.Wrap
    }
}
