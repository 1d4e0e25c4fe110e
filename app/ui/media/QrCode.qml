import QtQuick
import Kivora.Ui

/// A QR code to be scanned with a phone, on a white card in every theme:
///
///     QrCode {
///         content: page.signInLink
///         isLoading: page.isAsking
///         problem: "二维码加载失败"
///     }
///
/// It turns while the content is asked for, and shows the problem where there is none.
Rectangle {
    id: card

    property alias content: code.content
    property bool isLoading: false
    property string problem
    /// Read out in place of the picture.
    property string label: "二维码"

    implicitWidth: 220
    implicitHeight: 220
    radius: Theme.radiusLarge
    color: code.visible ? "white" : Theme.surfaceContainerHigh
    Accessible.role: Accessible.Graphic
    Accessible.name: code.visible ? label : isLoading ? "" : problem

    QrPicture {
        id: code

        anchors { fill: parent; margins: 8 }
        visible: isThere && !card.isLoading
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: card.isLoading
    }
    AppText {
        anchors.centerIn: parent
        width: parent.width - 32
        visible: !card.isLoading && !code.isThere
        text: card.problem
        color: Theme.onSurfaceVariant
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        Accessible.ignored: true
    }
}
