import Kivora.Ui

/// The program's icon: AppIcon { size: 32 }
PictureItem {
    property real size: 32

    implicitWidth: size
    implicitHeight: size
    source: "qrc:/qt/qml/Kivora/Ui/assets/icon/ic_launcher.png"
}
