pragma Singleton
import QtQuick

/// Every ToastFloor there is.
QtObject {
    property list<Item> floors
    /// How high the highest of them reaches.
    readonly property real height: {
        let most = 0
        for (let i = 0; i < floors.length; ++i)
            if (floors[i]?.visible)
                most = Math.max(most, floors[i].height)
        return most
    }

    function add(floor: Item): void { floors.push(floor) }
    function remove(floor: Item): void {
        const others = []
        for (let i = 0; i < floors.length; ++i)
            if (floors[i] && floors[i] !== floor)
                others.push(floors[i])
        floors = others
    }
}
