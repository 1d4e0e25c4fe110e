import QtQuick
import QtQuick.Layouts
import Kivora.Bangumi
import Kivora.Ui

/// What a title is called, and when it airs.
ColumnLayout {
    id: lines

    required property BangumiDetailPage page

    spacing: 8

    AppText {
        Layout.fillWidth: true
        text: lines.page.title
        font.pixelSize: Theme.headlineMedium.pixelSize
        font.weight: Font.ExtraBold
        wrapMode: Text.Wrap
        maximumLineCount: 3
        elide: Text.ElideRight
        Accessible.role: Accessible.Heading
    }
    AppText {
        Layout.fillWidth: true
        visible: text !== ""
        text: lines.page.originalName
        elide: Text.ElideRight
        color: Theme.onSurfaceVariant
    }
    AppText {
        Layout.fillWidth: true
        text: lines.page.metaLine
        wrapMode: Text.Wrap
        color: Theme.onSurfaceVariant
    }
}
