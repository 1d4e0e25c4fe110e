import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Ui

/// The head of a page, with the ways out of it that the page has.
T.Control {
    id: header

    required property string title
    property string subtitle
    property bool hasBack: false
    property bool hasClose: false

    signal backClicked
    signal closeClicked

    leftPadding: 8
    rightPadding: 8
    bottomPadding: 8
    implicitWidth: implicitContentWidth + leftPadding + rightPadding
    implicitHeight: implicitContentHeight + topPadding + bottomPadding

    contentItem: RowLayout {
        spacing: 8

        IconButton {
            visible: header.hasBack
            iconName: "arrow_back"
            text: AppStrings.text("返回", "Back")
            onClicked: header.backClicked()
        }
        ColumnLayout {
            Layout.fillWidth: true
            Layout.leftMargin: header.hasBack ? 0 : 8
            spacing: 2

            AppText {
                Layout.fillWidth: true
                text: header.title
                wrapMode: Text.Wrap
                font: Theme.titleLarge
                Accessible.role: Accessible.Heading
            }
            AppText {
                Layout.fillWidth: true
                visible: text !== ""
                text: header.subtitle
                wrapMode: Text.Wrap
                color: Theme.onSurfaceVariant
                maximumLineCount: 2
            }
        }
        IconButton {
            visible: header.hasClose
            iconName: "close"
            text: AppStrings.text("关闭", "Close")
            onClicked: header.closeClicked()
        }
    }
}
