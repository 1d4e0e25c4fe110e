import QtQuick
import QtQuick.Layouts
import Kivora.Ui

/// The title of a part of the home page, with what leads on at its end.
RowLayout {
    id: heading

    required property string title
    default property alias trailing: end.data

    AppText {
        Layout.fillWidth: true
        Layout.leftMargin: 20
        text: heading.title
        font.pixelSize: 16
        font.weight: Font.DemiBold
        Accessible.role: Accessible.Heading
    }
    Row {
        id: end

        Layout.rightMargin: 12
        Layout.preferredHeight: 40
    }
}
