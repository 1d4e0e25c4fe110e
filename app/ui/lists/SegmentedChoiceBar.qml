import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Picks one of a few values:
///
///     SegmentedChoiceBar {
///         options: ["flv", "hls"]
///         selected: page.format
///         onChosen: value => page.format = value
///     }
RowLayout {
    id: bar

    required property var options
    required property var selected
    /// The text of a value; without one its own text is shown.
    property var labelOf: null
    /// The icon of a value; null for none.
    property var iconOf: null

    signal chosen(var value)

    function labelFor(value: var): string {
        return (labelOf ? labelOf(value) : undefined) ?? String(value)
    }

    implicitHeight: 40
    spacing: 2

    Repeater {
        id: segments

        model: bar.options

        SegmentedChoiceButton {
            required property var modelData
            required property int index

            Layout.fillWidth: true
            Layout.fillHeight: true
            Layout.preferredWidth: 1
            text: bar.labelFor(modelData)
            iconName: bar.iconOf?.(modelData) ?? ""
            isSelected: modelData === bar.selected
            isFirst: index === 0
            isLast: index === segments.count - 1
            onClicked: bar.chosen(modelData)
            Keys.onLeftPressed: segments.itemAt(Math.max(0, index - 1)).forceActiveFocus(Qt.TabFocusReason)
            Keys.onRightPressed: segments.itemAt(Math.min(segments.count - 1, index + 1)).forceActiveFocus(
                                     Qt.TabFocusReason)
        }
    }
}
