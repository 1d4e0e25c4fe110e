import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// People with their pictures beside each other, such as those of a film:
///
///     CastRow { people: page.cast; onChosen: person => page.openPerson(person) }
///
/// A person has "name", and may have "role" and "picture". `isTappable: false` makes them plain pictures.
ListView {
    id: row

    required property var people
    property real pictureSize: 72
    property bool isTappable: true

    signal chosen(var person)

    implicitHeight: pictureSize + 46
    model: people
    orientation: ListView.Horizontal
    spacing: 8
    boundsBehavior: Flickable.StopAtBounds
    Accessible.role: Accessible.List
    T.ScrollBar.horizontal: AppScrollBar {}

    delegate: T.AbstractButton {
        id: person

        required property var modelData

        width: row.pictureSize + 24
        height: row.height
        enabled: row.isTappable
        hoverEnabled: true
        focusPolicy: Qt.StrongFocus
        Accessible.name: modelData.name ?? ""
        Accessible.description: modelData.role ?? ""
        onClicked: row.chosen(modelData)

        EnterPresses {}
        HandCursor {}

        background: InkOverlay {
            radius: Theme.radiusMedium
            isPressed: person.down
            isHovered: person.hovered
            isFocused: person.visualFocus
        }
        contentItem: Item {
            Avatar {
                id: picture

                x: (parent.width - width) / 2
                y: 4
                size: row.pictureSize
                name: person.modelData.name ?? ""
                source: person.modelData.picture ?? ""
                Accessible.ignored: true
            }
            AppText {
                id: name

                anchors { top: picture.bottom; topMargin: 4 }
                width: parent.width
                text: person.modelData.name ?? ""
                font.pixelSize: 13
                font.weight: Font.Medium
                horizontalAlignment: Text.AlignHCenter
                Accessible.ignored: true
            }
            AppText {
                anchors.top: name.bottom
                width: parent.width
                text: person.modelData.role ?? ""
                font.pixelSize: 11
                color: Theme.onSurfaceVariant
                horizontalAlignment: Text.AlignHCenter
                Accessible.ignored: true
            }
        }
    }
}
