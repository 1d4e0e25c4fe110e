import QtQuick
import Kivora.QuarkPieces

/// A quality that a room may play in. `availableCount` says how many of its videos have it: "3/12".
QuarkChip {
    property string availableCount

    note: availableCount
    Accessible.name: availableCount === "" ? text : text + "，" + availableCount + " 集可用"
}
