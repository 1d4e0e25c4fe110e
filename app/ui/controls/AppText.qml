import QtQuick
import Kivora.Ui

/// Every text on a screen: AppText { text: room.name; font: Theme.titleMedium }
///
/// It is shown as it is written, never as markup, and wraps only when `wrapMode` says so. A text in one
/// line that has too little room ends in "…".
Text {
    textFormat: Text.PlainText
    color: Theme.textColor
    font: Theme.bodyMedium
    elide: Text.ElideRight
    linkColor: Theme.primary
}
