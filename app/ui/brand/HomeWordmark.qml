import QtQuick
import Kivora.Settings
import Kivora.Ui

/// The product name on the home page, in the style that the person chose. A preview sets its own `style`:
/// HomeWordmark { style: HomeWordmarkStyle.echo; isAnimated: false }
Item {
    id: root

    property int style: HomeAppearance.homeWordmarkStyle
    property real size: 26
    property bool isAnimated: true

    implicitWidth: drawing.implicitWidth
    implicitHeight: drawing.implicitHeight
    Accessible.role: Accessible.Heading
    Accessible.name: "Kivora"

    Loader {
        id: drawing
        anchors.verticalCenter: parent.verticalCenter
        sourceComponent: root.style === HomeWordmarkStyle.echo ? echo : splitTone
    }
    Component {
        id: splitTone
        SplitToneWordmark { size: root.size }
    }
    Component {
        id: echo
        ShimmerWordmark {
            size: root.size
            isAnimated: root.isAnimated
        }
    }
}
