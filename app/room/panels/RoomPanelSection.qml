import QtQuick
import Kivora.Ui

/// A heading and the rows under it.
Column {
    id: section

    default property alias rows: list.rows
    required property string title

    spacing: 8

    SectionTitle {
        x: 16
        width: parent.width - 32
        title: section.title
    }
    SegmentedList {
        id: list
        width: parent.width
    }
}
