import QtQuick

/// Whoever has not scrolled a list yet keeps seeing its top while its header grows, which comes later than the rows
/// or has more to say then: ListView { id: list; StaysAtTop { target: list } }
Connections {
    /// Where the header began the last time.
    property real lastTop: 0

    function onOriginYChanged(): void {
        const list = target as ListView
        if (list.contentY <= lastTop)
            list.contentY = list.originY
        lastTop = list.originY
    }
}
