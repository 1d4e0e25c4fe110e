import QtQuick
import Kivora.Core
import Kivora.Couple
import Kivora.Ui

/// Asks for the day and a caption of a picture. Closes with true once the moment is kept.
EditorSheet {
    id: sheet

    /// The picture that was chosen.
    required property string file

    title: "记录这一刻"
    isBusy: moment.isSaving
    canAccept: caption.length <= caption.maximumLength
    onAccepted: moment.submit(caption.text)

    AddMomentSheet {
        id: moment

        file: sheet.file
        onSaved: sheet.route.close(true)
    }
    UnsentText {
        route: sheet.route
        place: "moment/" + sheet.file
        texts: [caption.text]
        onFound: texts => {
            caption.text = texts[0]
            sheet.holdsUnsent = true
        }
    }
    RemoteImage {
        width: parent.width
        height: 160
        radius: 14
        source: moment.preview
        isChosenFile: true
        isCropped: true
    }
    SegmentedList {
        width: parent.width

        ChevronTile {
            iconName: "calendar_today"
            title: moment.day
            onClicked: moment.chooseDay()
        }
    }
    AppTextArea {
        id: caption

        width: parent.width
        focus: true
        placeholderText: "写点什么..."
        maximumLength: 200
        maximumLines: 3
    }
}
