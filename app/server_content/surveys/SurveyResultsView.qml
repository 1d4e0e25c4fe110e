import QtQuick
import Kivora.Ui

/// How others have answered.
Column {
    id: view

    required property var results

    spacing: 12

    AppText {
        visible: view.results.options.length > 0
        text: view.results.total
        color: Theme.onSurfaceVariant
        font: Theme.bodySmall
    }
    SurveyVotes {
        width: parent.width
        votes: view.results.options
    }
    Column {
        visible: view.results.options.length === 0
        spacing: 4

        AppText {
            text: view.results.average
            color: Theme.primary
            font: Theme.titleLarge
        }
        AppText {
            text: view.results.ratings
            color: Theme.onSurfaceVariant
            font: Theme.bodySmall
        }
    }
}
