import QtQuick
import QtQuick.Templates as T
import Kivora.Ui

/// Cards beside each other that scroll through the margin of their page and begin where its other pieces do:
///
///     SideRow { width: parent.width; height: 124; sideMargin: 16; model: page.cards; delegate: PosterCard {} }
ListView {
    id: row

    property real sideMargin: 0

    function showStart(): void {
        contentX = originX - leftMargin
    }

    leftMargin: sideMargin
    rightMargin: sideMargin
    orientation: ListView.Horizontal
    spacing: 12
    boundsBehavior: Flickable.StopAtBounds
    Accessible.role: Accessible.List
    T.ScrollBar.horizontal: AppScrollBar {}
    Component.onCompleted: showStart()
    onModelChanged: showStart()
    onLeftMarginChanged: showStart()
}
