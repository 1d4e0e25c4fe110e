import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Ui

/// A grouped list under its heading: the children are its rows.
T.Control {
    id: group

    default property alias rows: list.rows
    required property string title
    property alias gap: column.spacing
    /// At the end of the heading.
    property alias trailing: heading.trailing

    topPadding: 22
    leftPadding: 20
    rightPadding: 20
    bottomPadding: 4
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding

    contentItem: ColumnLayout {
        id: column

        spacing: 10

        AccentLabel {
            id: heading

            Layout.fillWidth: true
            label: group.title
        }
        SegmentedList {
            id: list

            Layout.fillWidth: true
        }
    }
}
