import QtQuick
import Kivora.Ui

/// Something loads: a soft shape that turns and changes into the next one.
///
///     LoadingSpinner { size: 44; label: AppStrings.text("加载工具列表...", "Loading tools list...") }
///
/// The label is for screen readers. It stands still for people who want less motion.
Item {
    id: root

    property int size: 48
    property color color: Theme.primary
    property string label: AppStrings.text("加载中", "Loading")

    implicitWidth: size
    implicitHeight: size
    Accessible.role: Accessible.Animation
    Accessible.name: label

    MorphingShape {
        id: shape
        anchors.fill: parent
        color: root.color
        rotation: 360 * progress
    }
    EndlessRun {
        target: shape
        property: "progress"
        duration: 7 * 650
        isAllowed: !Motion.isReduced
    }
}
