import QtQuick
import QtQuick.Layouts
import Kivora.LibraryPages
import Kivora.Ui

/// Who made the video, and what it is about.
ColumnLayout {
    id: section

    required property VideoDetailPage page

    spacing: 12
    visible: page.synopsis !== "" || page.factChips.length > 0

    AccentLabel {
        Layout.fillWidth: true
        label: AppStrings.text("简介", "Synopsis")
    }
    Flow {
        Layout.fillWidth: true
        visible: section.page.factChips.length > 0
        spacing: 8

        Repeater {
            model: section.page.factChips

            Rectangle {
                id: chip

                required property var modelData

                width: Math.min(section.width, line.implicitWidth + 24)
                height: line.height + 12
                radius: Theme.radiusSmall
                color: Tones.chip

                Row {
                    id: line

                    anchors.centerIn: parent

                    AppText {
                        id: label

                        text: chip.modelData.label + ": "
                        font.pixelSize: 13
                        font.weight: Font.DemiBold
                    }
                    AppText {
                        width: Math.min(implicitWidth, section.width - 24 - label.width)
                        text: chip.modelData.value
                        font.pixelSize: 13
                        wrapMode: Text.Wrap
                        maximumLineCount: 2
                    }
                }
            }
        }
    }
    SurfaceCard {
        Layout.fillWidth: true
        visible: section.page.synopsis !== ""

        child: AppText {
            text: section.page.synopsis
            font.pixelSize: 15
            lineHeight: 1.3
            wrapMode: Text.Wrap
        }
    }
}
