import QtQuick
import Kivora.Player
import Kivora.Ui

/// The person's own choice of quality. Its answer is the id of the chosen one.
SheetFrame {
    id: sheet

    required property VanteloVideoPlayerState player
    readonly property PlaybackQualityState quality: player?.qualityState ?? null

    heightFactor: 0.8

    head: SheetHead {
        title: AppStrings.text("播放画质", "Quality")
        subtitle: AppStrings.text("仅对自己生效，换集自动沿用", "Only for you, and for the next episodes too")
    }
    AppProgressBar {
        width: parent.width
        opacity: sheet.quality?.isLoading ? 1 : 0
    }
    Item {
        width: parent.width
        height: 56
        visible: sheet.quality?.error ?? false
        AppText {
            anchors { left: parent.left; leftMargin: 24; right: again.left; rightMargin: 12; verticalCenter: parent.verticalCenter }
            text: sheet.quality?.error ?? ""
            color: Theme.error
        }
        TextButton {
            id: again
            anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
            text: AppStrings.text("重试", "Try again")
            enabled: !(sheet.quality?.isLoading ?? true)
            onClicked: sheet.player.qualityPanelOpened()
        }
    }
    Repeater {
        model: sheet.quality?.options ?? []
        QualityOption {
            required property string modelData
            width: parent.width
            objectName: "player-quality-" + modelData
            enabled: !sheet.quality.isLoading
            text: QualityText.label(modelData)
            isChosen: modelData === sheet.quality.choice
            note: modelData === "follow" ? AppStrings.text("使用房间默认画质", "What the room plays")
                : sheet.quality.offered.includes(modelData) ? ""
                : AppStrings.text("本集暂不可用，将使用相邻可用档位", "Not there for this episode; the nearest one plays")
            onClicked: sheet.route.close(modelData)
        }
    }
    Item { width: 1; height: 16 }
}
