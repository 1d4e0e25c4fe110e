import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.RoomMaking
import Kivora.Ui

/// Makes a room of what a page is playing. Closes with its record.
AppDialog {
    id: view

    required property SourceRoomForm form
    readonly property bool lacksEpisodes: !form.isSending && form.episodes !== null && form.episodes.chosen.length === 0

    title: form.title
    preferredWidth: form.episodes ? 560 : 400
    canAccept: form.canSubmit || lacksEpisodes
    onAccepted: lacksEpisodes ? (episodeList.item as EpisodeChoiceList).takeFocus() : form.submit()
    leading: TextButton {
        visible: view.form.canImport
        text: "导入房间"
        enabled: !view.form.isSending
        onClicked: view.route.close("import")
    }
    actions: [
        TextButton {
            text: AppStrings.text("取消", "Cancel")
            enabled: !view.form.isSending
            onClicked: view.route.close()
        },
        FilledButton {
            text: view.form.isSending ? "创建中..." : view.form.episodes ? `创建 · ${view.form.episodes.chosen.length} 集` : "创建"
            enabled: view.form.canSubmit || view.form.isSending
            isBusy: view.form.isSending
            onClicked: view.form.submit()
        }
    ]

    Connections {
        target: view.form
        function onCreated(room: var): void { view.route.close(room) }
    }
    // The service would make the room all the same, and nobody would hear of it.
    Binding {
        target: view.route
        property: "holdsBack"
        value: view.form.isSending
    }
    AppText {
        width: parent.width
        visible: text !== ""
        text: view.form.subtitle
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
    AppTextField {
        width: parent.width
        focus: true
        label: "房间名称"
        placeholderText: view.form.nameHint
        errorText: view.form.nameError
        maximumLength: 50
        text: view.form.name
        onTextEdited: view.form.name = text
    }
    RoomLimitField {
        width: parent.width
        visible: view.form.asksForLimit
        form: view.form
        choices: view.form.memberChoices
    }
    Loader {
        id: extra

        width: parent.width
        visible: item !== null
        Component.onCompleted: {
            if (view.form.extraView !== "")
                setSource(Navigator.viewOf(view.form.extraView), Object.assign({ form: view.form }, view.form.extraArguments))
        }
    }
    RoomPrivacySwitch {
        width: parent.width
        visible: view.form.asksForPrivacy
        form: view.form
    }
    Loader {
        id: episodeList

        width: parent.width
        active: view.form.episodes !== null
        visible: active
        sourceComponent: EpisodeChoiceList {
            choice: view.form.episodes
            listHeight: Math.max(200, view.Window.height * 0.4)
        }
    }
    SurfaceCard {
        width: parent.width
        visible: view.form.note !== ""
        radius: Theme.radiusMedium
        padding: 12
        color: Theme.surfaceContainerHighest

        RowLayout {
            spacing: 10

            Icon {
                name: view.form.noteIcon
                size: 20
                color: Theme.onSurfaceVariant
            }
            AppText {
                Layout.fillWidth: true
                text: view.form.note
                color: Theme.onSurfaceVariant
                font: Theme.bodySmall
                wrapMode: Text.Wrap
            }
        }
    }
}
