import Kivora.Ui

/// Narrows a list down, switched on and off: FilterChip { text: "未看完"; checked: page.onlyUnfinished }
BaseChip {
    checkable: true
    iconName: checked ? "check" : ""
}
