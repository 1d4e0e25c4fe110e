import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("人", "People")

    Sample {
        label: "Avatar"
        Avatar { name: "小雨"; source: OverlaySamples.picture }
        Avatar { name: "小雨" }
        Avatar { name: "mei"; size: 56 }
        Avatar { name: "" }
        Avatar { name: "阿哲"; color: "#5C6BC0" }
        Avatar { name: "阿哲"; source: "qrc:/none.png"; size: 32 }
    }
    Sample {
        label: "ringWidth"
        Row {
            spacing: -10
            Repeater {
                model: ["小雨", "阿哲", "Mei"]
                Avatar { required property string modelData; name: modelData; size: 32; ringWidth: 2 }
            }
        }
    }
}
