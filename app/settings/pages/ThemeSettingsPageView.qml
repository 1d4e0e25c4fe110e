import QtQuick
import Kivora.Settings
import Kivora.SettingsPages
import Kivora.Ui

AppPage {
    title: AppStrings.text("主题模式", "Theme Mode")

    ThemeSettingsPage { id: settings }

    ScrollingBody {
        id: body

        readonly property bool isAuto: ThemeProvider.themeMode === AppThemeMode.Auto

        sideMargin: 20

        RoundedBox {
            width: parent.width
            height: story.height + 48
            radius: 28
            color: Theme.primaryContainer
            endColor: Theme.surfaceContainerLow
            borderColor: Theme.outlineVariant
            borderWidth: 1

            Column {
                id: story

                readonly property var words: [
                    ["浅色模式", "通透、清爽，适合白天和明亮环境"],
                    ["深色模式", "沉浸、护眼，适合夜间和弱光环境"],
                    ["自动切换", "根据设定时间自动在明暗主题之间切换"]
                ][ThemeProvider.themeMode]

                y: 24
                width: parent.width
                spacing: 4

                ThemePreview {
                    anchors.horizontalCenter: parent.horizontalCenter
                    page: settings
                }
                AppText {
                    width: parent.width
                    topPadding: 14
                    text: story.words[0]
                    font.pixelSize: Theme.titleLarge.pixelSize
                    font.weight: Font.Bold
                    horizontalAlignment: Text.AlignHCenter
                }
                AppText {
                    width: parent.width
                    leftPadding: 16
                    rightPadding: 16
                    text: story.words[1]
                    color: Theme.onSurfaceVariant
                    horizontalAlignment: Text.AlignHCenter
                    wrapMode: Text.Wrap
                }
            }
        }
        SettingsGroup {
            width: parent.width
            title: AppStrings.text("主题模式", "Theme Mode")

            Row {
                id: modes

                readonly property real share: (width - 2 * spacing) / 3

                width: parent.width
                spacing: 12

                ThemeModeCard {
                    width: modes.share
                    mode: AppThemeMode.Light
                    iconName: "light_mode"
                    text: "浅色"
                    caption: "日间"
                }
                ThemeModeCard {
                    width: modes.share
                    mode: AppThemeMode.Dark
                    iconName: "dark_mode"
                    text: "深色"
                    caption: "夜间"
                }
                ThemeModeCard {
                    width: modes.share
                    mode: AppThemeMode.Auto
                    iconName: "brightness_auto"
                    text: "自动"
                    caption: "定时"
                }
            }
        }
        LabeledSegmentedGroup {
            width: parent.width
            leftPadding: 0
            rightPadding: 0
            bottomPadding: 12
            visible: body.isAuto
            title: "自动切换时间"

            NavigationTile {
                iconName: "dark_mode"
                title: AppStrings.text("暗色模式开始时间", "Dark Mode Start Time")
                subtitle: settings.darkStart
                onClicked: settings.askForDarkStart()
            }
            NavigationTile {
                iconName: "light_mode"
                title: AppStrings.text("暗色模式结束时间", "Dark Mode End Time")
                subtitle: settings.darkEnd
                onClicked: settings.askForDarkEnd()
            }
        }
        NoteCard {
            width: parent.width
            visible: body.isAuto
            text: AppStrings.text("设置暗色模式的时间段。如果开始时间大于结束时间（例如晚上10点至早上6点），则表示夜间使用暗色模式。",
                                  "Set the time period for dark mode. If the start time is later than the end time (e.g., 10 PM to 6 AM), it means using dark mode during nighttime.")
        }
        SettingsGroup {
            width: parent.width
            title: AppStrings.text("主题颜色", "Theme Color")

            Grid {
                id: colours

                width: parent.width
                columns: settings.paletteColumns(width)
                rowSpacing: 8

                Repeater {
                    model: settings.palette

                    PaletteSwatch {
                        required property var modelData

                        width: colours.width / colours.columns
                        seed: modelData
                    }
                }
            }
        }
        LabeledSegmentedGroup {
            width: parent.width
            leftPadding: 0
            rightPadding: 0
            title: "显示"

            BlackBackgroundTile {}
        }
    }
}
