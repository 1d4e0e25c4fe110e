import QtQuick
import QtQuick.Window
import Kivora.Gallery
import Kivora.Ui

/// Scrolls 5,000 rows through the window and prints how long its frames took.
Window {
    id: root

    width: 1280
    height: 820
    visible: true
    color: Theme.surface

    ListView {
        id: list
        anchors.fill: parent
        model: 5000
        reuseItems: true
        spacing: 4
        delegate: SegmentedListItem {
            id: row
            required property int index
            width: ListView.view?.width ?? 0
            isFirst: index === 0
            isLast: index === list.count - 1

            ActionTile {
                iconName: row.index % 2 ? "movie" : "group"
                title: AppStrings.text("第 %1 部影片", "Film number %1").arg(row.index + 1)
                subtitle: AppStrings.text("已观看 %1%", "%1% watched").arg(row.index % 100)

                AppProgressBar { value: row.index % 100 / 100 }
                AppSwitch { checked: row.index % 3 === 0; Accessible.name: "on" }
                IconButton { iconName: "favorite"; checkable: true; checked: row.index % 5 === 0 }
                IconButton { iconName: "more_vert" }
            }
        }
    }
    FrameMeter { id: meter }
    // A quick flick over about 400 rows.
    NumberAnimation {
        target: list
        property: "contentY"
        from: 0
        to: 30000
        duration: 10000
        running: true
        onStarted: meter.isRunning = true
        onFinished: {
            meter.isRunning = false;
            console.info(meter.report());
            Qt.quit();
        }
    }
}
