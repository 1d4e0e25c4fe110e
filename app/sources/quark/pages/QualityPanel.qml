import QtQuick
import Kivora.QuarkPages
import Kivora.QuarkPieces
import Kivora.Ui

/// The qualities that the film can be played in.
Column {
    id: panel

    required property QuarkFilm film

    spacing: 10

    AppText {
        visible: panel.film.qualities.length === 0
        text: "这个视频没有可切换的画质"
        color: Theme.onSurfaceVariant
    }
    AppProgressBar {
        width: parent.width
        height: 2
        opacity: panel.film.isBusy ? 1 : 0
    }
    Flow {
        width: parent.width
        spacing: 8

        Repeater {
            model: panel.film.qualities
            delegate: QuarkQualityOption {
                required property var modelData

                text: modelData.label
                isSelected: modelData.code === panel.film.quality
                enabled: !panel.film.isBusy
                onClicked: panel.film.chooseQuality(modelData.code)
            }
        }
    }
}
