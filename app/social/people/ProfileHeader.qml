import QtQuick
import Kivora.Core
import Kivora.People
import Kivora.Ui

/// The top of a profile: who it is over a picture of theirs. Folded up it is a bar with the name; the tabs, its
/// children, stay at its lower edge.
Item {
    id: header

    default property alias tabs: tabBar.contentData
    required property UserProfilePage person
    required property real pageHeight
    property Route route: null
    property alias currentTab: tabBar.currentIndex

    readonly property int stripHeight: 42
    readonly property real barHeight: DesktopWindow.topInset + 56
    readonly property real foldedHeight: barHeight + stripHeight
    /// More than usual where the window is so narrow that the content needs it.
    readonly property real expandedHeight: Math.max(Math.min(386, Math.max(320, 0.72 * pageHeight)),
                                                    barHeight + content.implicitHeight + stripHeight + 28)
    /// How much it can fold.
    readonly property real headRoom: expandedHeight - foldedHeight
    /// From 1, all of it, down to the bar.
    readonly property real openness: Math.max(0, Math.min(1, (height - barHeight) / (expandedHeight - barHeight)))
    readonly property bool hasPicture: person.profile.backgroundUrl !== "" && picture.status !== PictureItem.Error

    clip: true

    Component {
        id: painted

        ProfileBackdropPainter {
            isDark: Theme.isDark
            tint: Theme.primary
        }
    }
    RemoteImage {
        id: picture

        width: parent.width
        height: header.expandedHeight
        source: header.person.profile.backgroundUrl
        mayChange: true
        placeholder: painted
        errorView: painted
        Accessible.ignored: true
    }
    // Darker as it folds up, and below the text, whatever the picture.
    Rectangle {
        readonly property real darkness: 1 - Math.pow(header.openness, 1.7)

        anchors.fill: parent
        color: header.hasPicture ? Qt.rgba(0, 0, 0, 0.42 + 0.38 * darkness) : Qt.rgba(0, 0, 0, 0.22 + 0.4 * darkness)
    }
    Rectangle {
        anchors.bottom: parent.bottom
        width: parent.width
        height: content.height + header.stripHeight + 62
        gradient: Gradient {
            GradientStop { position: 0; color: "transparent" }
            GradientStop { position: 0.15; color: Qt.rgba(0, 0, 0, 0.28) }
        }
    }

    Item {
        y: header.barHeight
        width: parent.width
        height: Math.max(0, parent.height - y - header.stripHeight)
        clip: true

        ProfileHeaderContent {
            id: content

            anchors { bottom: parent.bottom; bottomMargin: 22; horizontalCenter: parent.horizontalCenter }
            width: Math.min(parent.width, Columns.lists) - 32
            person: header.person
            opacity: Math.max(0, (header.openness - 0.28) / 0.72)
            enabled: opacity >= 0.1
            visible: opacity > 0
        }
    }

    Item {
        y: DesktopWindow.topInset
        width: parent.width
        height: 56

        IconButton {
            anchors { left: parent.left; leftMargin: 8; verticalCenter: parent.verticalCenter }
            visible: header.route !== null
            iconName: "arrow_back"
            text: "返回"
            contentColor: "white"
            onClicked: header.route.back()
        }
        Row {
            anchors { left: parent.left; right: parent.right; leftMargin: 56; rightMargin: 56; verticalCenter: parent.verticalCenter }
            spacing: 10
            opacity: header.openness < 0.32 ? 1 : Math.max(0, 1 - (header.openness - 0.32) / 0.32)
            visible: opacity > 0

            Avatar {
                size: 30
                name: header.person.displayName
                source: header.person.profile.avatarUrl
                color: header.person.avatarColor
                textColor: "white"
            }
            AppText {
                anchors.verticalCenter: parent.verticalCenter
                width: parent.width - 40
                text: header.person.displayName
                color: "white"
                font.pixelSize: 16
                font.weight: Font.Bold
                Accessible.role: Accessible.Heading
            }
        }
        ProfileMenuButton {
            anchors { right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
            person: header.person
        }
    }

    Rectangle {
        y: parent.height - header.stripHeight
        width: parent.width
        // The lower corners lie outside.
        height: header.stripHeight + radius
        radius: 18
        color: Theme.surface

        AppTabBar {
            id: tabBar

            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(parent.width, Columns.lists)
            height: header.stripHeight
        }
    }
}
