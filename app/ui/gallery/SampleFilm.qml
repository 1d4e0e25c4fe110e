import QtQuick
import Kivora.Ui

CollapsingPage {
    id: page

    title: AppStrings.text("湖边的清晨", "Morning at the lake")
    backdrop: OverlaySamples.picture
    barActions: IconButton { iconName: "favorite"; checkable: true; text: AppStrings.text("收藏", "Favourite") }
    headline: Column {
        width: parent.width
        spacing: 4

        AppText { width: parent.width; text: page.title; font: Theme.headlineMedium; wrapMode: Text.Wrap }
        AppText { text: "2026 · 1:48 · 8.7"; color: Theme.onSurfaceVariant }
    }

    Row {
        spacing: 8
        FilledButton { text: AppStrings.text("播放", "Play"); iconName: "play_arrow"; focus: true }
        TonalButton { text: AppStrings.text("一起看", "Watch together"); iconName: "group" }
    }
    AppText {
        width: parent.width
        wrapMode: Text.Wrap
        lineHeight: 1.2
        text: AppStrings.text("天还没亮，四个老朋友在湖边重聚。他们约好不谈过去，却在第一杯咖啡之后就忘了这个约定。",
                              "Four old friends meet at the lake before dawn. They have agreed not to talk about the past.")
    }
    SectionTitle { width: parent.width; title: AppStrings.text("演职人员", "Cast") }
    CastRow {
        width: parent.width
        people: ["小雨", "阿哲", "Mei", "王小明", "Jonas", "林深", "周一", "Ana"].map((name, index) => ({
            name: name, role: AppStrings.text("饰 湖边的人", "a guest"), picture: index % 3 ? "" : OverlaySamples.picture
        }))
    }
    SampleRows { width: parent.width }
}
