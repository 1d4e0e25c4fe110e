import QtQuick
import Kivora.Core
import Kivora.Cast
import Kivora.Ui

/// What both sheets for casting show: the televisions that were found, and a button that looks again.
SheetFrame {
    id: sheet

    required property CastPicker picker

    Accessible.name: title.text

    Item {
        width: sheet.width
        height: 56

        Icon {
            id: castIcon
            x: 24
            anchors.verticalCenter: parent.verticalCenter
            name: "cast"
            color: Theme.primary
        }
        AppText {
            id: title
            anchors { left: castIcon.right; leftMargin: 12; verticalCenter: parent.verticalCenter }
            text: AppStrings.text("投屏设备", "Cast to a device")
            font.pixelSize: 18
            font.weight: Font.Bold
            Accessible.role: Accessible.Heading
        }
        ProgressRing {
            anchors.centerIn: refreshButton
            visible: sheet.picker.isScanning
            width: 20
            height: 20
        }
        IconButton {
            id: refreshButton
            anchors { right: parent.right; rightMargin: 16; verticalCenter: parent.verticalCenter }
            enabled: !sheet.picker.isScanning
            opacity: enabled ? 1 : 0
            iconName: "refresh"
            text: AppStrings.text("扫描设备", "Look again")
            onClicked: sheet.picker.scan()
        }
    }
    Repeater {
        model: sheet.picker.deviceNames

        ActionTile {
            required property int index
            required property string modelData

            width: sheet.width
            horizontalPadding: 24
            iconName: "tv"
            title: modelData
            subtitle: AppStrings.text("DLNA设备", "DLNA device")
            onClicked: sheet.picker.cast(index)

            Icon {
                name: "chevron_right"
                size: 20
                color: Theme.onSurfaceVariant
            }
        }
    }
    EmptyStateView {
        width: sheet.width
        height: 220
        visible: sheet.picker.deviceNames.length === 0
        iconName: "devices"
        title: AppStrings.text("未发现可用设备", "No device found")
        message: AppStrings.text("请确保设备在同一网络下", "It has to be on the same network")
    }
    Item { width: 1; height: 20 }
}
