import QtQuick
import Kivora.Core
import Kivora.Ui

/// The head of the sections of the home page, with what is wanted on each of them.
PageTitleRow {
    IconButton {
        visible: Navigator.knows("ScreeningsPage")
        iconName: "calendar_month"
        isOutlined: true
        text: "官方排片表"
        onClicked: Navigator.show("ScreeningsPage")
    }
    // Comes with the messages.
    Loader { source: Navigator.viewOf("UnreadMessagesButton") }
}
