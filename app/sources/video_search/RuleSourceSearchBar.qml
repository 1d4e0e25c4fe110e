import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Where a title to look for in the rule sources is typed.
FocusScope {
    id: bar

    readonly property bool canSearch: field.text.trim() !== ""

    signal searched(string text)

    function search(): void {
        if (canSearch)
            searched(field.text)
    }
    /// For another word.
    function startOver(): void {
        field.clear()
        field.forceActiveFocus()
    }

    implicitHeight: 52

    RowLayout {
        anchors.fill: parent
        spacing: 8

        SearchField {
            id: field

            Layout.fillWidth: true
            focus: true
            placeholderText: "搜索番剧、剧场版、OVA…"
            onSearched: bar.search()
        }
        IconButton {
            enabled: bar.canSearch
            kind: IconButton.Filled
            size: 48
            iconName: "arrow_forward"
            text: "搜索"
            onClicked: bar.search()
        }
    }
}
