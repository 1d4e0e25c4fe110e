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

    LoadingStates {
        anchors.fill: parent
        loading: page.loading
        // The reason says it all.
        errorTitle: ""
        onRetried: page.loadProfile()
    }
    Loader {
        id: body

        anchors.fill: parent
        focus: active
        active: page.loading.isThere
        sourceComponent: ProfileBody {
            person: page
            route: view.route
        }
    }
}
