import QtQuick
import Kivora.Ui

/// Asks what to do with a long series. Closes with {"usesFirst", "maxMembers"}.
AppDialog {
    id: view

    required property int episodeCount
    readonly property int limit: Number(maximum.text || 0)

    title: AppStrings.text("集数过多", "Too Many Episodes")
    onAccepted: close(true)
    actions: [
        TextButton {
            text: AppStrings.text("取消", "Cancel")
            onClicked: view.route.close()
        },
        TonalButton {
            text: AppStrings.text("自选集数", "Select Episodes")
            onClicked: view.close(false)
        },
        FilledButton {
            text: AppStrings.text("使用前40集", "Use First 40 Episodes")
            onClicked: view.close(true)
        }
    ]

    function close(usesFirst: bool): void {
        route.close({ usesFirst: usesFirst, maxMembers: maximum.text === "" ? 100 : limit })
    }

    AppText {
        width: parent.width
        text: AppStrings.text(`当前视频共有 ${view.episodeCount} 集，数量较多可能影响观看体验。`,
                              `Current video has ${view.episodeCount} episodes, which may affect viewing experience.`)
        wrapMode: Text.Wrap
    }
    AppText {
        width: parent.width
        text: AppStrings.text("请选择创建房间的方式：", "Please select room creation method:")
        font.weight: Font.Bold
        wrapMode: Text.Wrap
    }
    AppTextField {
        id: maximum

        width: parent.width
        focus: true
        label: "最大人数"
        placeholderText: "请输入最大人数（默认100）"
        text: "100"
        isNumber: true
    }
    AppText {
        width: parent.width
        visible: view.limit <= 3
        text: "3人及以下房间只能创建为私密房间"
        color: Theme.error
        font.pixelSize: 12
        wrapMode: Text.Wrap
    }
}
