import QtQuick
import QtQuick.Layouts
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// Over the seasons, episodes or versions of one title.
QuarkTitleHeaderCard {
    id: card

    required property QuarkDrivePage page
    required property Selection selection
    readonly property DriveFolder folder: page.folder
    readonly property var head: folder.head

    title: head.title
    folderName: head.folderName
    cover: folder.isSeries ? facts.stats.cover : head.cover
    tags: [...new Set([...head.tags, folder.isSeries ? facts.stats.resolutionLabel : ""])].filter(tag => tag !== "")
    hasActions: !folder.isSeries && !selection.isActive
    meta: head.meta
    accent: head.status

    QuarkActionButtons {
        Layout.fillWidth: true
        primary: FilledButton {
            iconName: "group"
            text: card.folder.areVersions ? card.head.focusLabel : "开房间一起看"
            onClicked: card.page.createRoomOfTitle()
        }

        TonalButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            text: "加入已有房间"
            onClicked: card.page.appendTitle()
        }
        TonalButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            visible: card.head.focus.fid !== ""
            text: card.folder.areVersions ? "自己先看" : card.head.focusLabel
            onClicked: card.page.play(card.head.focus)
        }
        TonalButton {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            visible: card.folder.areEpisodes
            text: "选集"
            onClicked: card.selection.choose([])
        }
    }

    data: QuarkFolderFacts {
        id: facts
        folder: card.folder.firstSeason
    }
}
