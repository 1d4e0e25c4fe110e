import QtQuick

/// What is chosen in a list in which several things can be done at once:
///
///     Selection { id: chosen }
///     …row: onClicked: chosen.isActive ? chosen.toggle(item.id) : page.open(item)
///           LongPress { onRequested: chosen.toggle(item.id) }
///           SelectionMark { selection: chosen; key: item.id }
///     …page: selectionBar: SelectionBar { selection: chosen; all: page.ids; IconButton { … } }
///
/// The mode begins with the first choice and ends with Esc or the bar's button.
QtObject {
    id: selection

    property bool isActive: false
    /// The keys of the rows, in the order in which they were chosen.
    property var keys: []
    readonly property int count: keys.length

    function contains(key: var): bool { return keys.includes(key) }
    function toggle(key: var): void {
        keys = contains(key) ? keys.filter(each => each !== key) : [...keys, key]
        isActive = true
    }
    function choose(all: var): void {
        keys = [...all]
        isActive = true
    }
    function end(): void {
        keys = []
        isActive = false
    }
}
