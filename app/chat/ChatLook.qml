import QtQuick

/// How the messages of one chat look unlike those of another.
QtObject {
    /// Of the width of the list, that a message may take.
    property real widestPart: 0.78
    property real animationSize: 140
    property size gifSize: Qt.size(100, 75)
    /// Over what somebody else says; between two people there is no need to.
    property bool hasNames: true
    /// Below one's own, the time and whether it was read.
    property bool hasReadMarks: false
}
