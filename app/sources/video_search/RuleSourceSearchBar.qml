import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// Where a title to look for in the rule sources is typed. Its owner says whether a search runs.
FocusScope {
    id: bar

    required property bool isSearching
    readonly property bool canSearch: !isSearching && field.text.trim() !== ""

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
            visible: !bar.isSearching
            enabled: bar.canSearch
            kind: IconButton.Filled
            size: 48
            iconName: "arrow_forward"
            text: "搜索"
            onClicked: bar.search()
        }
        LoadingSpinner {
            Layout.margins: 8
            visible: bar.isSearching
            size: 32
            label: "正在搜索"
        }
    }
}
