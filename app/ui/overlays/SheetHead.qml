import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The head of every sheet: what it is for, a line below that where it helps, and a way out in sheets that do not
/// end with buttons of their own:
///
///     SheetFrame { head: SheetHead { title: "播放画质"; subtitle: "仅对自己生效" } … }
RowLayout {
    id: head

    property string title
    property string subtitle
    property bool hasBack: false
    /// Buttons at its end.
    property alias actions: actionRow.data
    property SheetFrame sheet: null

    signal backClicked

    width: parent?.width ?? 0
    spacing: 8
    Component.onCompleted: {
        let around = parent
        while (around && !(around instanceof SheetFrame))
            around = around.parent
        sheet = around as SheetFrame
    }

    IconButton {
        Layout.leftMargin: 16
        Layout.rightMargin: -16
        visible: head.hasBack
        iconName: "arrow_back"
        text: AppStrings.text("返回", "Back")
        onClicked: head.backClicked()
    }
    ColumnLayout {
        Layout.fillWidth: true
        Layout.leftMargin: 24
        Layout.minimumHeight: 40
        Layout.bottomMargin: 12
        spacing: 4

        AppText {
            Layout.fillWidth: true
            text: head.title
            font: Theme.titleLarge
            wrapMode: Text.Wrap
            maximumLineCount: 3
            Accessible.role: Accessible.Heading
        }
        AppText {
            Layout.fillWidth: true
            visible: text !== ""
            text: head.subtitle
            color: Theme.onSurfaceVariant
            wrapMode: Text.Wrap
        }
    }
    Row {
        id: actionRow
        Layout.alignment: Qt.AlignTop
        Layout.rightMargin: closeButton.visible ? 0 : 16
        Layout.topMargin: -4
    }
    IconButton {
        id: closeButton
        Layout.alignment: Qt.AlignTop
        Layout.rightMargin: 16
        Layout.topMargin: -4
        visible: !(head.sheet?.endsWithButtons ?? true)
        iconName: "close"
        text: AppStrings.text("关闭", "Close")
        onClicked: head.sheet.route.back()
    }
}
