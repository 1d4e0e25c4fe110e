import QtQuick
import Kivora.Ui

AppPage {
    title: AppStrings.text("选集", "Episodes")
    subtitle: AppStrings.text("共 12 集 · 每周五更新", "12 episodes, a new one every Friday")
    actions: [
        IconButton { iconName: "search"; text: AppStrings.text("搜索", "Search") },
        IconButton { iconName: "more_vert"; text: AppStrings.text("更多", "More") }
    ]

    Flickable {
        anchors.fill: parent
        contentHeight: rows.height

        SampleRows { id: rows; width: parent.width }
    }
}
