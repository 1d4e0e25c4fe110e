pragma Singleton
import QtQuick

/// The shape of a control that nothing can hit; its children can be hit all the same:
///
///     T.AbstractButton { containmentMask: isTappable ? null : Nowhere }
QtObject {
    function contains(point: point): bool {
        return false
    }
}
