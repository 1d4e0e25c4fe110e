import QtQuick
import Kivora.AdminConfiguration
import Kivora.Ui

CardSection {
    id: section

    required property AdminAppConfigPage page

    title: "功能开关"

    Column {
        PlatformHeader {}
        Repeater {
            model: section.page.features

            PlatformSwitches {
                required property var modelData

                width: parent.width
                page: section.page
                label: modelData.label
                android: modelData.android
                ios: modelData.ios
                byDefault: modelData.byDefault
            }
        }
        AppText {
            width: parent.width
            topPadding: 12
            bottomPadding: 8
            text: "推广大厅显示模式"
        }
        SegmentedChoiceBar {
            readonly property var labels: ({hidden: "隐藏", normal: "普通显示", highlight: "着重显示"})

            width: parent.width
            options: Object.keys(labels)
            labelOf: mode => labels[mode]
            selected: section.page.promotion
            onChosen: mode => section.page.writePath("features.promotion", mode)
        }
    }
}
