import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Settings
import Kivora.SettingsPages
import Kivora.Ui

AppPage {
    title: AppStrings.text("语言", "Language")

    LanguageSettingsPage { id: settings }

    ScrollingBody {
        sideMargin: 20
        spacing: 16

        NoteCard {
            width: parent.width
            text: AppStrings.text("选择应用显示语言，更改后立即生效",
                                  "Select app display language, changes take effect immediately")
        }
        SegmentedList {
            width: parent.width

            Repeater {
                model: settings.languages

                SegmentedListItem {
                    id: place

                    required property var modelData

                    LanguageTile {
                        language: place.modelData
                        onClicked: settings.choose(language.locale)
                    }
                }
            }
        }
        SurfaceCard {
            width: parent.width

            RowLayout {
                spacing: 14

                Icon {
                    Layout.alignment: Qt.AlignTop
                    name: "smartphone"
                    size: 20
                }
                TileText {
                    title: AppStrings.text("系统信息", "System Info")
                    subtitle: AppStrings.text("当前语言: ", "Current Language: ")
                              + settings.displayNameOf(LocaleNotifier.locale)
                }
            }
        }
    }
}
