import QtQuick
import Kivora.Ui

/// A list of the library: its cards stand in the middle of a wide window, under the day they belong to.
PagedListView {
    id: list

    focus: true
    sideMargin: 16
    spacing: 8
    topMargin: 4
    bottomMargin: 24
    reuseItems: true
    section.property: "section"
    section.delegate: ListSectionHeader { width: list.rowWidth }
}
