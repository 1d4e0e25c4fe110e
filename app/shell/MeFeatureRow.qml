import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Me
import Kivora.Ui
import Kivora.Update

/// One way on, with what there is to know before one goes.
Item {
    id: entry

    required property var destination
    readonly property bool isUpdate: destination.page === "UpdateSheet"

    implicitHeight: row.height + 1

    TileInk {
        id: row

        width: parent.width
        horizontalPadding: 20
        verticalPadding: 14
        radius: Theme.radiusSmall
        text: entry.destination.label
        Accessible.description: end.item?.text ?? ""
        onClicked: entry.isUpdate ? AppUpdate.showNewer() : Navigator.show(entry.destination.page, entry.destination.arguments)

        RowLayout {
            spacing: 14

            Icon {
                name: entry.destination.iconName
                size: 20
                color: Theme.isDark ? Qt.lighter(entry.destination.color, 1.5) : entry.destination.color
            }
            AppText {
                Layout.fillWidth: true
                text: row.text
                font.pixelSize: 15
                font.weight: Font.DemiBold
            }
            Loader {
                id: end

                sourceComponent: entry.destination.page === "CheckInPage" ? today : entry.isUpdate ? version : chevron
            }
        }
    }
    Divider {
        x: 54
        y: row.height
        width: parent.width - x - 20
    }

    Component {
        id: chevron

        Icon {
            name: "chevron_right"
            size: 20
            color: Theme.onSurfaceVariant
        }
    }
    Component {
        id: today

        MeCheckInPill {}
    }
    Component {
        id: version

        Row {
            readonly property string text: AppUpdate.newerText

            spacing: 8

            PillBadge { text: AppStrings.text("新版本", "New Version") }
            AppText {
                anchors.verticalCenter: parent.verticalCenter
                text: parent.text
                font: Theme.bodySmall
                color: Theme.onSurfaceVariant
            }
        }
    }
}
