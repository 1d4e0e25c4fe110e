import QtQuick
import QtQuick.Layouts
import Kivora.PluginsPages
import Kivora.Ui

/// One part of the editor: its fields, `above` them what comes first, and its other children below.
SurfaceCard {
    id: card

    required property string iconName
    required property string title
    required property string subtitle
    required property PluginEditorPage page
    required property int section
    property alias above: first.data
    default property alias switches: below.data

    Column {
        id: column

        spacing: 12

        RowLayout {
            width: parent.width
            spacing: 14

            Icon { name: card.iconName; color: Theme.primary }
            TileText {
                title: card.title
                subtitle: card.subtitle
                titleSize: 16
            }
        }
        Column {
            id: first

            x: -16
            width: column.width + 32
        }
        Repeater {
            model: card.page.fieldsOf(card.section)

            Loader {
                id: place

                required property RuleField modelData

                width: column.width
                sourceComponent: modelData.isCode ? codeField : lineField

                Component {
                    id: lineField

                    FormTextField {
                        field: place.modelData
                        label: place.modelData.label
                        placeholderText: place.modelData.hint
                        characters: place.modelData.characters
                        leadingIcon: place.modelData.icon
                        // What is installed is known by it: its favourites, its place in the history.
                        enabled: card.page.isNew || place.modelData.label !== "插件名称"
                        helperText: enabled ? "" : "安装后不能改名"
                    }
                }
                Component {
                    id: codeField

                    FormTextArea {
                        field: place.modelData
                        minimumLines: 1
                        maximumLines: 3
                        label: place.modelData.label
                        placeholderText: place.modelData.hint
                        characters: place.modelData.characters
                        leadingIcon: place.modelData.icon
                    }
                }
            }
        }
        Column {
            id: below

            x: -16
            width: column.width + 32
        }
    }
}
