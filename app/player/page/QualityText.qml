pragma Singleton
import QtQuick
import Kivora.Ui

/// Qualities as people know them.
QtObject {
    readonly property var labels: ({
        follow: AppStrings.text("跟随房间", "Same as the room"),
        original: AppStrings.text("原画", "Original"),
        "4k": "4K",
        "2k": "2K",
        "super": AppStrings.text("超清", "Full HD"),
        high: AppStrings.text("高清", "HD"),
        normal: AppStrings.text("标清", "SD"),
        low: AppStrings.text("流畅", "Low"),
        auto: AppStrings.text("自动", "Auto")
    })

    /// An id that is not known is shown as it is.
    function label(id: string): string { return labels[id] ?? id }

    /// What plays now.
    function button(resolution: string): string {
        const id = resolution.toLowerCase()
        return id in labels && id !== "follow" && id !== "auto" ? labels[id] : AppStrings.text("分辨率", "Resolution")
    }
}
