import QtQuick
import Kivora.Ui

/// Closes with true to copy the list.
EditorSheet {
    id: sheet

    required property int count

    title: "导出订阅源"
    subtitle: "将订阅源导出为JSON格式"
    confirmLabel: "复制到剪贴板"
    onAccepted: route.close(true)

    AppText {
        width: parent.width
        text: `共 ${sheet.count} 个订阅源将被导出为JSON格式`
        wrapMode: Text.Wrap
    }
}
