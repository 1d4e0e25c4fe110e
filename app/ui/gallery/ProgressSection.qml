import QtQuick
import Kivora.Ui

Section {
    id: root
    title: AppStrings.text("进度与标记", "Progress and marks")

    Sample {
        label: "ProgressRing"
        ProgressRing {}
        ProgressRing { value: 0.35 }
        ProgressRing { size: 24 }
        ProgressRing { size: 24; value: 0.7 }
        ProgressRing { size: 16 }
    }
    Sample {
        label: "AppProgressBar"
        Column {
            spacing: 16
            AppProgressBar {}
            AppProgressBar { value: 0.4 }
            AppProgressBar { value: 1 }
        }
    }
    Sample {
        label: "Badge"
        Badge {}
        Badge { count: 3 }
        Badge { count: 42 }
        Badge { count: 1200 }
    }
    Sample {
        label: "Divider"
        Column {
            spacing: 12
            Divider { width: 160 }
            Divider { isVertical: true }
        }
    }
}
