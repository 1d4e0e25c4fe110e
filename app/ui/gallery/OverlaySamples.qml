pragma Singleton
import QtQuick
import Kivora.Core
import Kivora.Ui

/// What can open over a page, each with an example.
QtObject {
    readonly property string longText: AppStrings.text(
        "房间「周五电影夜」里还有 3 位朋友。解散后，聊天记录和播放进度都会被清除，而且不能恢复。",
        "3 friends are still in “Friday movie night”. Its chat and progress will be deleted, which cannot be undone.")

    readonly property var all: [
        {label: "ConfirmDialog", view: "ConfirmDialog", arguments: {
            title: AppStrings.text("保存修改？", "Save changes?"), message: "", isDestructive: false}},
        {label: "ConfirmDialog isDestructive", view: "ConfirmDialog", arguments: {
            title: AppStrings.text("解散房间？", "Delete this room?"), message: longText, isDestructive: true, icon: "warning_amber",
            confirmLabel: AppStrings.text("解散", "Delete")}},
        {label: "InputDialog", view: "InputDialog", arguments: {
            title: AppStrings.text("重命名房间", "Rename room"), label: AppStrings.text("房间名称", "Room name"),
            text: AppStrings.text("周五电影夜", "Friday movie night"), hint: "", maximumLength: 20}},
        {label: "TimePickerDialog", view: "TimePickerDialog", arguments: {hour: 21, minute: 30}},
        {label: "DatePickerDialog", view: "DatePickerDialog", arguments: {first: "2026-03-06"}},
        {label: "DateRangePickerDialog", view: "DateRangePickerDialog", arguments: {
            first: "2026-03-04", last: "2026-03-18"}},
        {label: "SheetFrame", view: "SampleSheet", arguments: {}},
        {label: "EditorSheet", view: "SampleEditor", arguments: {}},
        {label: "AppPage", view: "SamplePage", arguments: {}},
        {label: "CollapsingPage", view: "SampleFilm", arguments: {}},
        {label: "FullScreenImageViewer", view: "FullScreenImageViewer", arguments: {
            urls: [picture, "qrc:/none.png"]}},
        {label: AppStrings.text("无法加载的页面", "A page that cannot be loaded"), view: "BrokenSample", arguments: {}},
        {label: "success", toast: "showSuccessToast", text: AppStrings.text("已保存", "Saved")},
        {label: "warning", toast: "showWarningToast", text: AppStrings.text("房主已离开，播放已暂停", "The host has left; playback is paused")},
        {label: "error", toast: "showErrorToast", text: AppStrings.text("请求超时，请稍后重试", "Timed out; please try again")},
        {label: "info", toast: "showInfoToast", text: longText},
        {label: "SnackBar", toast: "showSnackBar", text: AppStrings.text("已复制房间码", "Room code copied")}
    ]
    readonly property string picture: "qrc:/qt/qml/Kivora/Gallery/sample_picture.jpg"

    function show(sample: var) {
        if (sample.view)
            Navigator.show(sample.view, sample.arguments)
        else
            Notices[sample.toast](sample.text)
    }
}
