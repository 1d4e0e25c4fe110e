import QtQuick
import QtQuick.Layouts
import Kivora.Quark
import Kivora.QuarkPieces
import Kivora.Ui

/// What is known of one title, over its episodes or versions. Its children are what can be done with it.
SurfaceCard {
    id: card

    required property string title
    required property var cover
    property var tags: []
    property string meta
    property string accent
    /// Shown when it says something else than the title.
    property string folderName
    property bool hasActions: true
    default property alias actions: buttons.data

    contentItem: ColumnLayout {
        spacing: 12

        RowLayout {
            spacing: 14

            QuarkThumbnail {
                Layout.alignment: Qt.AlignTop
                implicitWidth: 128
                implicitHeight: 72
                radius: 12
                entry: card.cover
            }
            ColumnLayout {
                Layout.fillWidth: true
                spacing: 6

                AppText {
                    Layout.fillWidth: true
                    text: card.title
                    font.pixelSize: 19
                    font.weight: Font.Bold
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                }
                Flow {
                    Layout.fillWidth: true
                    visible: card.tags.length > 0
                    spacing: 6

                    Repeater {
                        model: card.tags
                        delegate: PillBadge {
                            required property string modelData

                            text: modelData
                            color: Theme.secondaryContainer
                            textColor: Theme.onSecondaryContainer
                        }
                    }
                }
            }
        }
        AppText {
            Layout.fillWidth: true
            visible: text !== ""
            text: card.meta
            color: Theme.onSurfaceVariant
        }
        AppText {
            Layout.fillWidth: true
            visible: text !== ""
            text: card.accent
            color: Theme.primary
            font.pixelSize: 14
            font.weight: Font.Bold
        }
        AppText {
            Layout.fillWidth: true
            visible: card.folderName !== "" && card.folderName !== card.title
            text: "原文件夹名：" + card.folderName
            color: Theme.onSurfaceVariant
            font.pixelSize: 12
            wrapMode: Text.Wrap
            maximumLineCount: 2
        }
        ColumnLayout {
            id: buttons

            Layout.fillWidth: true
            visible: card.hasActions
        }
    }
}
