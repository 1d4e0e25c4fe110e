import QtQuick
import QtQuick.Templates as T
import Kivora.SettingsPages
import Kivora.Ui

/// A long text to read, select and copy: a drag selects, a double click takes the line.
ListView {
    id: view

    required property LogRows rows
    readonly property real sideMargin: 20
    readonly property real least: originY - topMargin
    readonly property real most: Math.max(least, originY + contentHeight + bottomMargin - height)

    function scrollToTop(): void { scroll(least) }
    function scrollToBottom(): void { scroll(most) }
    function scroll(y: real): void {
        cancelFlick()
        glide.to = y
        glide.restart()
    }

    /// The place in the text that is drawn at a point of the view; beyond its edges, the nearest one.
    function placeAt(x: real, y: real): int {
        const top = contentY - originY
        const row = Math.floor((top + Math.max(0, Math.min(height - 1, y))) / rows.rowHeight)
        return rows.placeAt(row, x - sideMargin)
    }

    /// Another width cuts the text anew; what stood at the top stays there.
    function fit(): void {
        const top = rows.placeAt(Math.floor((contentY - originY) / rows.rowHeight), 0)
        const isAtStart = atYBeginning
        rows.width = width - 2 * sideMargin
        if (!isAtStart)
            positionViewAtIndex(rows.rowOf(top), ListView.Beginning)
    }

    topMargin: 12
    bottomMargin: 12
    model: rows
    reuseItems: true
    boundsBehavior: Flickable.StopAtBounds
    clip: true
    onWidthChanged: fit()
    Component.onCompleted: fit()
    Keys.onPressed: event => {
        if (event.matches(StandardKey.Copy))
            rows.copySelection()
        else if (event.matches(StandardKey.SelectAll))
            rows.selectAll()
        else
            return
        event.accepted = true
    }
    T.ScrollBar.vertical: AppScrollBar {}

    delegate: Item {
        id: row

        required property string text
        required property real selectionX
        required property real selectionWidth

        width: ListView.view.width
        height: view.rows.rowHeight

        Rectangle {
            x: view.sideMargin + row.selectionX
            width: row.selectionWidth
            height: parent.height
            color: Theme.primary
            opacity: 0.3
        }
        AppText {
            x: view.sideMargin
            height: parent.height
            text: row.text
            font: view.rows.font
            elide: Text.ElideNone
            verticalAlignment: Text.AlignVCenter
        }
    }

    NumberAnimation {
        id: glide
        target: view
        property: "contentY"
        duration: Motion.duration(300)
        easing { type: Easing.BezierSpline; bezierCurve: [0, 0, 0.58, 1, 1, 1] }
    }

    MouseArea {
        id: pen

        property int from: 0

        parent: view
        anchors { fill: parent; rightMargin: 14 }
        acceptedButtons: Qt.LeftButton
        cursorShape: Qt.IBeamCursor
        preventStealing: true
        onPressed: mouse => {
            view.forceActiveFocus()
            glide.stop()
            view.cancelFlick()
            from = view.placeAt(mouse.x, mouse.y)
            view.rows.select(from, from)
        }
        onPositionChanged: mouse => view.rows.select(from, view.placeAt(mouse.x, mouse.y))
        onDoubleClicked: mouse => view.rows.selectLineAt(view.placeAt(mouse.x, mouse.y))

        // Beyond the upper or lower edge the text follows the pointer.
        Timer {
            readonly property real beyond: pen.mouseY < 0 ? pen.mouseY : Math.max(0, pen.mouseY - pen.height)

            running: pen.pressed && beyond !== 0
            interval: 16
            repeat: true
            onTriggered: {
                view.contentY = Math.max(view.least, Math.min(view.most, view.contentY + beyond / 3))
                view.rows.select(pen.from, view.placeAt(pen.mouseX, pen.mouseY))
            }
        }
    }
    LongPress {
        parent: view
        onRequested: point => {
            view.forceActiveFocus()
            if (!view.rows.hasSelection)
                view.rows.selectLineAt(view.placeAt(point.x, point.y))
            menu.popup(view, point.x, point.y)
        }
    }
    AppMenu {
        id: menu

        MenuOptionItem {
            text: AppStrings.text("复制", "Copy")
            iconName: "content_copy"
            onTriggered: view.rows.copySelection()
        }
        MenuOptionItem {
            text: AppStrings.text("全选", "Select all")
            iconName: "select_all"
            onTriggered: view.rows.selectAll()
        }
    }
}
