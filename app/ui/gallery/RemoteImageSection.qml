import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("图片", "Pictures")

    readonly property string picture: OverlaySamples.picture

    Sample {
        label: "radius"
        RemoteImage { width: 96; height: 96; source: root.picture }
        RemoteImage { width: 96; height: 96; radius: 16; source: root.picture }
        RemoteImage { width: 96; height: 96; radius: 48; source: root.picture }
    }
    Sample {
        label: "isCropped: false"
        RemoteImage { width: 96; height: 96; isCropped: false; source: root.picture }
    }
    Sample {
        label: AppStrings.text("加载中", "loading")
        RemoteImage { width: 96; height: 96; radius: 16 }
        RemoteImage {
            width: 96
            height: 96
            radius: 16
            placeholder: Item { ProgressRing { anchors.centerIn: parent; size: 24 } }
        }
    }
    Sample {
        label: AppStrings.text("无法加载", "cannot be had")
        RemoteImage { width: 96; height: 96; radius: 16; source: "qrc:/none.png" }
        RemoteImage { width: 40; height: 40; radius: 20; source: "qrc:/none.png" }
    }
}
