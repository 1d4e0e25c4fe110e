import QtQuick
import Kivora.Ui

/// What two people get once they belong together.
FeatureRow {
    isTappable: false

    Icon {
        name: "lock"
        size: 18
        label: "尚未解锁"
    }
}
