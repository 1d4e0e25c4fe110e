import QtQuick
import QtQuick.Layouts
import Kivora.RoomLobby
import Kivora.Ui

/// Where somebody types the code that a friend has sent.
RowLayout {
    id: entry

    signal joined(string code)

    function join(): void {
        if (field.text !== "")
            joined(field.text)
    }

    spacing: 8

    AppTextField {
        id: field

        Layout.fillWidth: true
        placeholderText: "输入房间码"
        leadingIcon: "tag"
        onTextEdited: FieldText.change(field, RoomDoor.codeIn(text))
        // One detail of a font takes the place of all others.
        font { family: Theme.bodyLarge.family; pixelSize: Theme.bodyLarge.pixelSize; capitalization: Font.AllUppercase }
        characters: Qt.ImhLatinOnly
        EnterKey.type: Qt.EnterKeyGo
        onAccepted: entry.join()
    }
    TonalButton {
        Layout.preferredHeight: 48
        text: "加入"
        onClicked: entry.join()
    }
}
