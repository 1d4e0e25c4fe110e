pragma Singleton
import QtQuick
import Kivora.Ui

/// Durations of animations: Motion.duration(250) is 250, and 0 for people whose system asks for less motion.
/// The durations of Theme (Theme.durationMedium, …) are so by themselves.
QtObject {
    readonly property bool isReduced: Theme.isMotionReduced

    function duration(milliseconds: int): int {
        return isReduced ? 0 : milliseconds
    }
}
