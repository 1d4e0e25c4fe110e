import QtQuick
import Kivora.Ui

/// A search result with the search term marked wherever it stands.
AppText {
    id: result

    property string content
    property string query

    text: QueryMarkup.highlight(content, query, Theme.primary)
    textFormat: Text.StyledText
    wrapMode: Text.Wrap
    maximumLineCount: 4
    lineHeight: 1.42 * font.pixelSize
    lineHeightMode: Text.FixedHeight
    font.pixelSize: 15
    font.weight: Font.Medium
    Accessible.name: content
}
