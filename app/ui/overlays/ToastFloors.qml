pragma Singleton
import QtQuick

/// Every ToastFloor there is.
QtObject {
    property list<Item> floors
    /// How high above the window's lower edge toasts have to begin.
    property real height: 0

    function add(floor: Item): void {
        floors.push(floor)
        measure()
    }
    function remove(floor: Item): void {
        const others = []
        for (let i = 0; i < floors.length; ++i)
            if (floors[i] && floors[i] !== floor)
                others.push(floors[i])
        floors = others
        measure()
    }
    /// Also whenever a toast comes: a floor can have moved with what it lies in.
    function measure(): void {
        let most = 0
        for (let i = 0; i < floors.length; ++i)
            if (floors[i]?.visible && floors[i].Window.window)
                most = Math.max(most, reach(floors[i]))
        height = most
    }
    /// 0 for one that lies higher than any toast. One that lies lower than the window belongs to a sheet that comes in.
    function reach(floor: Item): real {
        const window = floor.Window.height
        const top = floor.mapToItem(null, 0, 0).y
        return top + floor.height > window - 64 ? Math.max(floor.height, window - top) : 0
    }
}
