import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Nothing can be searched yet.
SurfaceCard {
    id: card

    signal installAsked

    RowLayout {
        spacing: 16

        ShapedIcon {
            iconName: "extension_off"
            size: 48
        }
        TileText {
            title: "还没有规则源"
            subtitle: "装一个规则源就能开始搜番"
            titleSize: 16
        }
        TonalButton {
            text: "去安装"
            onClicked: card.installAsked()
        }
    }
}
