import QtQuick
import Kivora.Settings
import Kivora.SettingsPages
import Kivora.Ui

AppPage {
    id: root

    title: AppStrings.text("加载动画", "Animation")
    actions: TextButton {
        iconName: "refresh"
        text: AppStrings.text("恢复默认", "Restore defaults")
        onClicked: page.confirmRestoreDefaults()
    }

    LoadingAnimationSettingsPage { id: page }

    ScrollingBody {
        topMargin: 12
        sideMargin: 20
        spacing: 28

        // Dark in every theme, like the players that the animation is shown on.
        Rectangle {
            width: parent.width
            height: 300
            radius: Theme.radiusCard
            color: Theme.isDark ? Theme.surfaceContainerHigh : Theme.inverseSurface

            AppText {
                x: 20
                y: 16
                text: AppStrings.text("实时预览", "Live preview")
                font: Theme.labelLarge
                color: Theme.isDark ? Theme.onSurfaceVariant : Theme.inverseOnSurface
            }
            LoadingAnimationView { anchors.centerIn: parent }
        }

        Column {
            id: choices

            width: parent.width
            spacing: 12

            SettingsHeading {
                iconName: "animation"
                text: AppStrings.text("选择动画", "Choose an animation")
            }
            Grid {
                id: grid
                columns: 3
                spacing: 12

                Repeater {
                    model: LoadingAnimationProvider.loadingAnimationCatalogue()

                    AnimationTile {
                        required property string modelData
                        assetName: modelData
                        width: (choices.width - 2 * grid.spacing) / 3
                    }
                }
            }
        }

        Column {
            width: parent.width
            spacing: 12

            SettingsHeading {
                iconName: "tune"
                text: AppStrings.text("自定义设置", "Your own settings")
            }
            AppSwitch {
                width: parent.width
                text: AppStrings.text("加载文字", "Loading text")
                checked: LoadingAnimationProvider.showText
                onToggled: LoadingAnimationProvider.showText = checked
            }
            AppTextField {
                width: parent.width
                visible: LoadingAnimationProvider.showText
                leadingIcon: "text_fields"
                label: AppStrings.text("文字内容", "Text")
                placeholderText: AppStrings.text("请输入加载文字", "What people read while it loads")
                text: LoadingAnimationProvider.text
                onTextEdited: LoadingAnimationProvider.text = text
            }
        }
    }
}
