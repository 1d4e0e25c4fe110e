import QtQuick
import QtQuick.Layouts
import Kivora.QuarkPages
import Kivora.Ui

/// All that the drive knows of the file.
SurfaceCard {
    id: panel

    required property QuarkVideoPage page

    Column {
        spacing: 10

        Repeater {
            model: panel.page.facts
            delegate: RowLayout {
                id: fact

                required property var modelData
                readonly property bool isSection: modelData.section !== undefined

                width: parent.width
                spacing: 12

                AppText {
                    Layout.preferredWidth: fact.isSection ? -1 : 96
                    Layout.topMargin: fact.isSection ? 6 : 0
                    text: fact.modelData.section ?? fact.modelData.label
                    color: fact.isSection ? Theme.primary : Theme.onSurfaceVariant
                    font.pixelSize: 14
                    font.weight: fact.isSection ? Font.Bold : Font.Normal
                }
                AppText {
                    Layout.fillWidth: true
                    text: fact.modelData.value ?? ""
                    wrapMode: Text.Wrap
                }
                IconButton {
                    visible: fact.modelData.canCopy ?? false
                    size: 28
                    iconSize: 18
                    iconName: "content_copy"
                    text: "复制"
                    onClicked: panel.page.copyFileId()
                }
            }
        }
    }
}
