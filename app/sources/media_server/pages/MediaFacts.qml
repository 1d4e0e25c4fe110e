import QtQuick
import Kivora.Ui

/// Rating, age, year, running time and genres of a film: MediaFacts { width: parent.width; facts: page.facts }
Flow {
    id: view

    required property var facts

    spacing: 8

    component Fact: AppText {
        visible: text !== ""
        height: 24
        verticalAlignment: Text.AlignVCenter
        color: Theme.onSurfaceVariant
    }

    Row {
        visible: (view.facts.rating ?? "") !== ""
        height: 24
        spacing: 4

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            name: "star"
            size: 18
            color: Theme.primary
        }
        Fact {
            text: view.facts.rating ?? ""
            color: Theme.onSurface
            font.weight: Font.DemiBold
        }
    }
    Rectangle {
        visible: age.text !== ""
        width: age.implicitWidth + 12
        height: 24
        radius: 6
        color: "transparent"
        border.color: Theme.outline

        AppText {
            id: age
            anchors.centerIn: parent
            text: view.facts.age ?? ""
            font.pixelSize: 12
            color: Theme.onSurfaceVariant
        }
    }
    Fact { text: view.facts.year ?? "" }
    Fact { text: view.facts.runTime ?? "" }
    Repeater {
        model: view.facts.genres ?? []

        Rectangle {
            id: genre

            required property string modelData

            width: name.implicitWidth + 20
            height: 24
            radius: 12
            color: Theme.secondaryContainer

            AppText {
                id: name
                anchors.centerIn: parent
                text: genre.modelData
                font.pixelSize: 12
                color: Theme.onSecondaryContainer
            }
        }
    }
}
