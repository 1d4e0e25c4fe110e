import QtQuick
import Kivora.Me
import Kivora.Ui
import Kivora.WebPages

/// The year in films.
AppPage {
    title: "年度报告"

    AnnualReportPage { id: report }

    WebviewSurface {
        anchors.fill: parent
        // It has to have its size before the page is there.
        opacity: report.isLoading || report.errorText !== "" ? 0 : 1
        enabled: opacity > 0
        focus: true
        webview: report.webview
    }
    LoadingSpinner {
        anchors.centerIn: parent
        visible: report.isLoading
        label: "正在加载年度报告"
    }
    EmptyStateView {
        anchors.fill: parent
        visible: !report.isLoading && report.errorText !== ""
        iconName: "cloud_off"
        title: "加载失败"
        message: report.errorText

        TonalButton {
            text: "重试"
            onClicked: report.reload()
        }
    }
}
