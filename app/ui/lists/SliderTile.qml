import QtQuick
import Kivora.Ui

/// A row with a value to be dragged:
///
///     SliderTile { title: "字号"; from: 12; to: 36; value: settings.size; valueText: value + " px"; onMoved: … }
TileInk {
    id: tile

    required property string title
    property string subtitle
    property alias from: slider.from
    property alias to: slider.to
    property alias stepSize: slider.stepSize
    /// What the store holds; the slider follows it.
    required property real value
    property string valueText: Math.round(value).toString()

    signal moved(real value)

    isTappable: false
    text: title
    horizontalPadding: 16
    verticalPadding: 10

    contentItem: Item {
        implicitHeight: texts.implicitHeight + slider.height

        TileText {
            id: texts
            width: parent.width - shown.width - 12
            title: tile.title
            subtitle: tile.subtitle
        }
        AppText {
            id: shown
            anchors { right: parent.right; verticalCenter: texts.verticalCenter }
            text: tile.valueText
            color: Theme.onSurfaceVariant
        }
        AppSlider {
            id: slider
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; leftMargin: -10; rightMargin: -10 }
            value: tile.value
            stepSize: 1
            valueText: tile.valueText
            Accessible.name: tile.title
            onMoved: tile.moved(value)
        }
    }
}
