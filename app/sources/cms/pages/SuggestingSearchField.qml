import QtQuick
import QtQuick.Templates as T
import Kivora.Cms
import Kivora.Ui

/// A SearchField that offers how its text could go on. The arrows choose among the offers; without them Enter
/// searches for what was typed.
SearchField {
    id: field

    required property Suggestions suggestions

    function take(word: string): void {
        text = word
        search()
    }

    onTextEdited: suggestions.suggest(text)
    onSearched: suggestions.dismiss()
    onActiveFocusChanged: if (!activeFocus) suggestions.dismiss()
    Keys.onPressed: event => {
        const isChoosing = event.key === Qt.Key_Down || event.key === Qt.Key_Up
        const isTaking = (event.key === Qt.Key_Return || event.key === Qt.Key_Enter) && list.currentIndex >= 0
        event.accepted = offers.visible && (isChoosing || isTaking)
        if (!event.accepted)
            return
        if (isTaking)
            take(list.model[list.currentIndex])
        else if (event.key === Qt.Key_Down)
            list.currentIndex = Math.min(list.currentIndex + 1, list.count - 1)
        else
            list.currentIndex = Math.max(list.currentIndex - 1, -1)
    }

    T.Popup {
        id: offers

        visible: field.activeFocus && field.suggestions.words.length > 0
        y: field.height + 4
        width: Math.min(field.width, 400)
        height: Math.min(400, list.contentHeight + topPadding + bottomPadding)
        margins: 8
        verticalPadding: 8
        closePolicy: T.Popup.NoAutoClose

        background: Rectangle {
            radius: Theme.radiusMedium
            color: Theme.surfaceContainer

            SoftShadow { radius: parent.radius }
        }
        contentItem: ListView {
            id: list

            model: field.suggestions.words
            currentIndex: -1
            onModelChanged: currentIndex = -1
            boundsBehavior: Flickable.StopAtBounds
            clip: true
            T.ScrollBar.vertical: AppScrollBar {}

            delegate: T.ItemDelegate {
                id: offer

                required property string modelData

                width: ListView.view.width
                implicitHeight: 40
                text: modelData
                hoverEnabled: true
                focusPolicy: Qt.NoFocus
                onClicked: field.take(modelData)

                background: InkOverlay { isHovered: offer.hovered || offer.ListView.isCurrentItem }
                contentItem: Item {
                    Icon {
                        id: sign

                        x: 16
                        anchors.verticalCenter: parent.verticalCenter
                        name: "search"
                        size: 20
                        color: Theme.onSurfaceVariant
                    }
                    AppText {
                        anchors {
                            left: sign.right
                            leftMargin: 12
                            right: parent.right
                            rightMargin: 16
                            verticalCenter: parent.verticalCenter
                        }
                        text: offer.text
                        Accessible.ignored: true
                    }
                }
            }
        }
    }
}
