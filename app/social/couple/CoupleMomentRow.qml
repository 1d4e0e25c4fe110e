import QtQuick
import QtQuick.Layouts
import Kivora.Couple
import Kivora.Ui

/// An entry of the timeline, on its rail.
Item {
    id: row

    required property coupleMoment item

    signal photoOpened
    signal deleteRequested

    implicitHeight: card.implicitHeight + 16

    Rectangle {
        x: 5
        y: 24
        width: 2
        height: parent.height - y
        color: Qt.alpha(Tones.couple, 0.5)
    }
    Rectangle {
        x: -2
        y: 8
        width: 16
        height: 16
        radius: 8
        color: Qt.alpha(Tones.couple, 0.3)

        Rectangle {
            anchors.centerIn: parent
            width: 14
            height: 14
            radius: 7
            color: Tones.couple
            border { width: 2; color: Theme.surface }
        }
    }
    PressableCard {
        id: card

        x: 24
        width: parent.width - x
        padding: 10
        radius: 24
        pressedScale: 0.985
        isTappable: row.item.photoUrl !== ""
        hasLongPress: row.item.canDelete
        accessibleName: row.item.date + " " + row.item.caption
        onClicked: row.photoOpened()
        onLongPressed: row.deleteRequested()
        // The card asks for a long press, and a mouse can give one.
        onPressAndHold: if (hasLongPress) row.deleteRequested()

        ColumnLayout {
            spacing: 8

            Loader {
                Layout.fillWidth: true
                Layout.preferredHeight: row.item.photoUrl ? Math.max(120, Math.min(320, width * 0.56)) : 150
                sourceComponent: row.item.photoUrl ? photo : stand
            }
            RowLayout {
                Layout.leftMargin: 4
                Layout.rightMargin: 4
                spacing: 8

                AppText {
                    text: row.item.date
                    font: Theme.labelSmall
                    color: Theme.onSurfaceVariant
                }
                AppText {
                    Layout.fillWidth: true
                    visible: row.item.canDelete
                    text: "长按删除"
                    font: Theme.labelSmall
                    color: Theme.outline
                }
            }
            AppText {
                Layout.fillWidth: true
                Layout.leftMargin: 4
                Layout.rightMargin: 4
                Layout.bottomMargin: 4
                visible: text !== ""
                text: row.item.caption
                wrapMode: Text.Wrap
                lineHeight: 1.4
            }
        }
    }

    Component {
        id: photo

        RemoteImage {
            source: row.item.photoUrl
            isCropped: true
            radius: 14
            placeholder: stand
            errorView: stand
            Accessible.ignored: true
        }
    }
    Component {
        id: stand

        RoundedBox {
            radius: 14
            color: Qt.alpha(Tones.couple, 0.55)
            endColor: Qt.alpha(Theme.primary, 0.4)

            Icon {
                anchors.centerIn: parent
                name: row.item.isRecorded ? "photo" : "movie"
                size: 36
                color: Qt.alpha("white", 0.6)
            }
        }
    }
}
