import QtQuick
import Kivora.Shell
import Kivora.Ui

/// The new home: three sections, one of them on screen. The others stay as they were left.
HomeFrame {
    id: view

    groups: [{
        title: AppStrings.text("浏览", "Browse"),
        entries: home.sections.map((section, index) => ({index: index, destination: section}))
    }]
    selectedIndex: home.current
    panelColor: Theme.surfaceContainerLow
    onSelected: index => home.selectSection(index)
    bottomBar: SectionBar {
        sections: home.sections
        current: home.current
        onSelected: index => view.choose(index)
    }

    NavigationRailShell {
        id: home
        onCurrentChanged: arrival.restart()
    }
    Repeater {
        model: home.sections

        FocusScope {
            id: slot

            required property int index
            required property var modelData
            readonly property bool isCurrent: index === home.current
            readonly property bool isLeaving: index === home.previous && !isCurrent && arrival.progress < 1
            readonly property int direction: home.current < home.previous ? -1 : 1
            property bool wasShown: false

            onIsCurrentChanged: if (isCurrent) wasShown = true
            Component.onCompleted: wasShown = isCurrent

            x: width * direction * (isCurrent ? 0.035 * (1 - arrival.progress) : isLeaving ? -0.02 * arrival.progress : 0)
            width: parent.width
            height: parent.height
            focus: isCurrent
            enabled: isCurrent
            visible: isCurrent || isLeaving
            opacity: isCurrent ? arrival.progress : 1 - arrival.progress

            Loader {
                anchors.fill: parent
                focus: true
                active: slot.wasShown && slot.modelData.view.toString() !== ""
                Component.onCompleted: setSource(slot.modelData.view, slot.modelData.arguments)
                onLoaded: item.focus = true
            }
            Loader {
                anchors.fill: parent
                active: slot.wasShown && slot.modelData.view.toString() === ""
                sourceComponent: SectionWithoutPage {
                    title: slot.modelData.label
                    iconName: slot.modelData.iconName
                    hasWordmark: !view.hasSidePanel
                }
            }
        }
    }
    NumberAnimation {
        id: arrival

        property real progress: 1

        target: arrival
        property: "progress"
        from: 0
        to: 1
        duration: Motion.duration(240)
        easing: Theme.curveOut
    }
}
