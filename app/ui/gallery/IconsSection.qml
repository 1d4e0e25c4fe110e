import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("图标", "Icons")

    readonly property list<string> names: ["home", "search", "play_arrow", "pause", "favorite", "chat_bubble", "group",
        "settings", "download", "visibility", "movie", "mic"]

    Repeater {
        model: [false, true]
        Sample {
            id: sample
            required property bool modelData
            label: modelData ? "isOutlined" : "filled"
            Grid {
                columns: 6
                spacing: 16
                Repeater {
                    model: root.names
                    Icon {
                        required property string modelData
                        name: modelData
                        isOutlined: sample.modelData
                    }
                }
            }
        }
    }
    Sample {
        label: "16, 20, 24, 32, 48, 96"
        Repeater {
            model: [16, 20, 24, 32, 48, 96]
            Icon {
                required property int modelData
                name: "movie"
                size: modelData
                color: Theme.primary
                anchors.bottom: parent?.bottom
            }
        }
    }
}
