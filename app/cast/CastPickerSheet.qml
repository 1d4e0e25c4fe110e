import QtQuick
import Kivora.Core
import Kivora.Cast
import Kivora.Ui

/// What both sheets for casting show: the televisions that were found, and a button that looks again.
SheetFrame {
    id: sheet

    required property CastPicker picker

    Accessible.name: title.title
    head: SheetHead {
        id: title

        iconName: "cast"
        title: AppStrings.text("投屏设备", "Cast to a device")
        actions: IconButton {
            iconName: sheet.picker.isScanning ? "" : "refresh"
            enabled: !sheet.picker.isScanning
            text: AppStrings.text("扫描设备", "Look again")
            onClicked: sheet.picker.scan()

            ProgressRing {
                anchors.centerIn: parent
                visible: sheet.picker.isScanning
                width: 20
                height: 20
            }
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
        height: implicitHeight
        visible: sheet.picker.deviceNames.length === 0
        iconName: "devices"
        title: AppStrings.text("未发现可用设备", "No device found")
        message: AppStrings.text("请确保设备在同一网络下", "It has to be on the same network")
    }
    Item { width: 1; height: 20 }
}
