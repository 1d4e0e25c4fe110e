import QtQuick
import Kivora.Me
import Kivora.Ui
import Kivora.WebPages

/// The year in films.
AppPage {
    title: "年度报告"

    AnnualReportPage { id: report }

    Loader {
        anchors.fill: parent
        active: !report.isLoading && report.errorText === ""
        focus: active
        sourceComponent: WebviewSurface {
            webview: report.webview
            focus: true
        }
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
