import QtQuick
import Kivora.Ui

/// How much is new: Badge { count: 12 }, or a dot without a number: Badge {}
///
/// It stands on the corner of an icon with `anchors { left: icon.right; bottom: icon.top; margins: -10 }`.
Rectangle {
    id: root

    /// Below 0 it is a dot; above 99 it says "99+".
    property int count: -1

    implicitWidth: count < 0 ? 8 : Math.max(implicitHeight, number.implicitWidth + 10)
    implicitHeight: count < 0 ? 8 : 18
    radius: height / 2
    color: Theme.error
    Accessible.role: Accessible.StaticText
    Accessible.name: count < 0 ? AppStrings.text("有新内容", "New") : number.text

    AppText {
        id: number
        anchors.centerIn: parent
        visible: root.count >= 0
        text: root.count > 99 ? "99+" : root.count
        font.pixelSize: 11
        font.weight: 500
        font.letterSpacing: 0
        color: Theme.onError
        Accessible.ignored: true
    }
}
