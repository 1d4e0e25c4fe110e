import QtQuick
import Kivora.People
import Kivora.Ui

/// Who somebody is.
AppPage {
    id: view

    required property real userId
    property string username

    hasBar: !body.active
    // Its upper end is.
    isAlwaysDark: body.active
    title: body.active ? page.displayName : username
    scroller: (body.item as ProfileBody)?.list ?? null

    UserProfilePage {
        id: page

        userId: view.userId
        username: view.username
    }

    LoadingSpinner {
        anchors.centerIn: parent
        visible: page.isLoading
    }
    Loader {
        anchors.fill: parent
        active: page.errorText !== ""
        sourceComponent: EmptyStateView {
            iconName: "error_outline"
            title: page.errorText

            TonalButton {
                iconName: "refresh"
                text: "重试"
                onClicked: page.reload()
            }
        }
    }
    Loader {
        id: body

        anchors.fill: parent
        focus: true
        active: !page.isLoading && page.errorText === ""
        sourceComponent: ProfileBody {
            person: page
            route: view.route
        }
    }
}
