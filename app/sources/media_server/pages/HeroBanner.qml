import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// What the server recommends, one film at a time: HeroBanner { films: page.recommended; onChosen: card => page.open(card) }
Item {
    id: banner

    required property var films
    /// The page's margin.
    property real sideMargin: 24

    signal chosen(var card)

    implicitHeight: Math.min(440, Math.max(280, width * 0.42))

    ListView {
        id: list

        readonly property bool isOneStop: true

        anchors.fill: parent
        orientation: ListView.Horizontal
        snapMode: ListView.SnapOneItem
        highlightRangeMode: ListView.StrictlyEnforceRange
        highlightMoveDuration: Motion.duration(400)
        boundsBehavior: Flickable.StopAtBounds
        cacheBuffer: 0
        clip: true
        model: banner.films

        delegate: T.AbstractButton {
            id: slide

            required property var modelData

            width: ListView.view.width
            height: ListView.view.height
            Accessible.name: modelData.name
            onClicked: banner.chosen(modelData.card)

            HandCursor {}
            EnterPresses {}

            RemoteImage {
                anchors.fill: parent
                source: slide.modelData.picture
                Accessible.ignored: true
                errorView: Rectangle {
                    color: Theme.surfaceContainerHigh

                    Icon {
                        anchors.centerIn: parent
                        name: "movie"
                        size: 72
                        color: Theme.onSurfaceVariant
                        opacity: 0.4
                    }
                }
            }
            Rectangle {
                anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
                height: Math.min(parent.height, texts.height + 140)
                gradient: Gradient {
                    GradientStop { position: 0; color: Qt.alpha(Theme.surface, 0) }
                    GradientStop { position: 0.45; color: Qt.alpha(Theme.surface, 0.82) }
                    GradientStop { position: 1; color: Theme.surface }
                }
            }
            Column {
                id: texts

                anchors { left: parent.left; bottom: parent.bottom; leftMargin: banner.sideMargin; bottomMargin: 36 }
                width: Math.min(parent.width - 2 * banner.sideMargin, 640)
                spacing: 10

                RemoteImage {
                    id: logo
                    visible: slide.modelData.logo !== "" && status !== PictureItem.Error
                    width: Math.min(parent.width, 240)
                    height: 50
                    isCropped: false
                    source: slide.modelData.logo
                }
                AppText {
                    width: parent.width
                    visible: !logo.visible
                    text: slide.modelData.name
                    font: Theme.headlineMedium
                    wrapMode: Text.Wrap
                    maximumLineCount: 2
                }
                MediaFacts {
                    width: parent.width
                    facts: slide.modelData.facts
                }
                AppText {
                    width: parent.width
                    visible: text !== ""
                    text: slide.modelData.overview
                    color: Theme.onSurfaceVariant
                    wrapMode: Text.Wrap
                    maximumLineCount: banner.width < 600 ? 2 : 3
                }
            }
            FocusRing { control: slide; anchors.margins: 4; radius: 8 }
        }
    }
    Row {
        anchors { right: parent.right; bottom: parent.bottom; rightMargin: banner.sideMargin; bottomMargin: 16 }
        visible: banner.films.length > 1
        spacing: 8

        Repeater {
            model: banner.films.length

            Rectangle {
                id: dot

                required property int index
                readonly property bool isCurrent: index === list.currentIndex

                width: isCurrent ? 24 : 8
                height: 8
                radius: 4
                color: isCurrent ? Theme.primary : Theme.outline

                Behavior on width { NumberAnimation { duration: Motion.duration(200) } }
                TapHandler {
                    margin: 6
                    onTapped: list.currentIndex = dot.index
                }
            }
        }
    }
}
