pragma Singleton
import QtQuick

/// How wide the column of a page may be, margins included. Every page has one of these three.
QtObject {
    /// Fields, settings and texts to read.
    readonly property int forms: 640
    /// Rows and cards below each other.
    readonly property int lists: 840
    /// Posters beside each other.
    readonly property int posters: 1120
}
