import QtQuick
import Kivora.Core
import Kivora.Ui

EditorSheet {
    id: sheet

    title: AppStrings.text("编辑公告", "Edit announcement")
    subtitle: AppStrings.text("发布后所有人都会看到", "Everybody will see it")
    canAccept: subject.text !== ""
    onAccepted: {
        isBusy = true
        answer.start()
    }

    AppTextField { id: subject; width: parent.width; focus: true; label: AppStrings.text("标题", "Title") }
    AppTextArea { width: parent.width; label: AppStrings.text("内容", "Text"); maximumLength: 200 }
    SampleRows { width: parent.width; count: 6 }
    Timer {
        id: answer
        interval: 1500
        onTriggered: sheet.route.close()
    }
}
