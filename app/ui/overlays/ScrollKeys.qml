import QtQuick

/// Lets the arrow and page keys, Home and End scroll what is higher than its place:
///
///     ScrollKeys { id: scrollKeys; target: body }
///     Keys.onPressed: event => scrollKeys.press(event)
QtObject {
    property Flickable target: null

    function press(event: KeyEvent) {
        if (event.accepted || !target || event.modifiers !== Qt.NoModifier)
            return
        const steps = {
            [Qt.Key_Up]: -64,
            [Qt.Key_Down]: 64,
            [Qt.Key_PageUp]: -0.9 * target.height,
            [Qt.Key_PageDown]: 0.9 * target.height,
            [Qt.Key_Home]: -Infinity,
            [Qt.Key_End]: Infinity
        }
        if (!(event.key in steps))
            return
        const least = target.originY - target.topMargin
        const most = least + Math.max(0, target.contentHeight + target.topMargin + target.bottomMargin
                                         - target.height)
        target.cancelFlick()
        target.contentY = Math.max(least, Math.min(most, target.contentY + steps[event.key]))
        event.accepted = true
    }
}
