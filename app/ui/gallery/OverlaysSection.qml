import QtQuick
import Kivora.Core
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("页面、对话框与提示", "Pages, dialogs and notices")

    Repeater {
        model: OverlaySamples.all
        TonalButton {
            required property var modelData
            text: modelData.label
            onClicked: OverlaySamples.show(modelData)
        }
    }
}
