import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// What went wrong, on the page where it did: ProblemCard { text: page.problem; onDismissed: page.dismissProblem() }
///
/// It takes no room while the text is empty.
SurfaceCard {
    id: card

    property string text
    property bool canDismiss: true

    signal dismissed

    visible: text !== ""
    radius: Theme.radiusMedium
    color: Theme.errorContainer
    topPadding: canDismiss ? 4 : 12
    bottomPadding: topPadding

    RowLayout {
        spacing: 10

        Icon { name: "error"; size: 20; color: Theme.onErrorContainer }
        AppText {
            Layout.fillWidth: true
            text: card.text
            color: Theme.onErrorContainer
            wrapMode: Text.Wrap
            maximumLineCount: 4
            Accessible.role: Accessible.AlertMessage
        }
        IconButton {
            visible: card.canDismiss
            iconName: "close"
            text: "关闭"
            contentColor: Theme.onErrorContainer
            onClicked: card.dismissed()
        }
    }
}
