import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Settings
import Kivora.Ui

/// A language to choose.
TileInk {
    id: tile

    required property var language
    readonly property bool isCurrent: LocaleNotifier.locale === language.locale

    text: language.displayName
    padding: 16
    Accessible.role: Accessible.RadioButton
    Accessible.checkable: true
    Accessible.checked: isCurrent

    RowLayout {
        spacing: 16

        Rectangle {
            implicitWidth: 40
            implicitHeight: 40
            radius: 20
            color: Tones.chip

            AppText {
                anchors.centerIn: parent
                text: tile.language.flag
                font.pixelSize: 20
                Accessible.ignored: true
            }
        }
        TileText {
            title: tile.language.displayName
            titleSize: Theme.titleMedium.pixelSize
            titleWeight: tile.isCurrent ? Font.Bold : Font.Normal
            subtitle: tile.language.nativeName
        }
        Icon {
            name: "check_circle"
            color: Theme.primary
            opacity: tile.isCurrent ? 1 : 0
            Behavior on opacity { NumberAnimation { duration: Theme.durationMedium } }
        }
    }
}
