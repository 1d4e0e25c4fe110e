import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The names of two people around a heart; where there is too little room, both give way.
RowLayout {
    id: names

    required property string first
    required property string second
    property font font: Theme.titleMedium

    spacing: 6

    AppText {
        Layout.fillWidth: true
        Layout.maximumWidth: Math.ceil(implicitWidth)
        text: names.first
        font: names.font
    }
    Icon {
        name: "favorite"
        size: 14
        color: Tones.couple
    }
    AppText {
        Layout.fillWidth: true
        Layout.maximumWidth: Math.ceil(implicitWidth)
        text: names.second
        font: names.font
    }
}
