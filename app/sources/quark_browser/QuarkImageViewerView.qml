import QtQuick
import Kivora.Core
import Kivora.QuarkBrowser
import Kivora.QuarkPieces
import Kivora.Ui

/// Pictures of the drive over the whole window. The arrow keys turn, a click hides what lies over the picture.
AppPage {
    id: view

    property var images: []
    property int index: 0
    property bool isPlain: false
    readonly property bool hasPicture: page.url !== "" && !zoom.hasFailed

    function turn(by: int): void {
        page.index = Math.max(0, Math.min(page.count - 1, page.index + by))
    }

    title: page.title
    hasBar: false
    isAlwaysDark: true
    background: "black"
    Keys.onPressed: event => {
        event.accepted = true
        if (event.key === Qt.Key_Left || event.key === Qt.Key_PageUp)
            turn(-1)
        else if (event.key === Qt.Key_Right || event.key === Qt.Key_PageDown)
            turn(1)
        else if (event.key === Qt.Key_Plus || event.key === Qt.Key_Equal)
            zoom.zoomBy(1.25)
        else if (event.key === Qt.Key_Minus)
            zoom.zoomBy(0.8)
        else if (event.key === Qt.Key_0)
            zoom.reset()
        else
            event.accepted = false
    }

    QuarkImageViewer {
        id: page
        images: view.images
        index: view.index
    }
    ZoomArea {
        id: zoom

        anchors.fill: parent
        source: page.url
        headers: QuarkMedia.headersFor(page.url)
        cacheKey: page.url !== "" ? "quark-image-" + page.fid : ""
        maxBytes: page.mostBytes
        onTapped: view.isPlain = !view.isPlain
        onSwiped: by => view.turn(by)
    }
    Column {
        anchors.centerIn: parent
        anchors.verticalCenterOffset: zoom.hasFailed ? 64 : 0
        visible: !view.hasPicture
        spacing: 12

        ProgressRing {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: page.url === "" && !page.hasFailed
            color: "#B3FFFFFF"
        }
        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: page.hasFailed
            name: "error_outline"
            size: 64
            color: "#8AFFFFFF"
        }
        AppText {
            anchors.horizontalCenter: parent.horizontalCenter
            text: zoom.hasFailed ? "加载失败" : page.hasFailed ? "获取图片链接失败" : "正在获取图片..."
            color: "#B3FFFFFF"
        }
        TextButton {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: zoom.hasFailed || page.hasFailed
            text: "重试"
            contentColor: "white"
            onClicked: page.retry()

            FirstChoice {}
        }
    }
    ViewerButton {
        // At the end the button goes, and below it lies the picture.
        readonly property bool takesQuickClicks: page.index > 1

        anchors { left: parent.left; leftMargin: 12; verticalCenter: parent.verticalCenter }
        visible: page.index > 0 && !view.isPlain
        iconName: "chevron_left"
        label: "上一张"
        onClicked: view.turn(-1)
    }
    ViewerButton {
        readonly property bool takesQuickClicks: page.index < page.count - 2

        anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
        visible: page.index < page.count - 1 && !view.isPlain
        iconName: "chevron_right"
        label: "下一张"
        onClicked: view.turn(1)
    }
    Rectangle {
        width: parent.width
        height: DesktopWindow.topInset + 64
        visible: !view.isPlain
        gradient: Gradient {
            GradientStop { position: 0; color: "#B3000000" }
            GradientStop { position: 1; color: "transparent" }
        }

        ViewerButton {
            id: backButton
            anchors { left: parent.left; leftMargin: 8; bottom: parent.bottom; bottomMargin: 12 }
            iconName: "arrow_back"
            label: "返回"
            onClicked: view.route.back()
        }
        Column {
            anchors {
                left: backButton.right; leftMargin: 8
                right: parent.right; rightMargin: 160
                verticalCenter: backButton.verticalCenter
            }

            AppText {
                width: parent.width
                text: page.title
                color: "white"
                font.pixelSize: 16
                font.weight: Font.Medium
            }
            AppText {
                visible: page.count > 1
                text: (page.index + 1) + " / " + page.count
                color: "#B3FFFFFF"
                font.pixelSize: 13
            }
        }
    }
    Rectangle {
        anchors.bottom: parent.bottom
        width: parent.width
        height: 84
        visible: !view.isPlain
        gradient: Gradient {
            GradientStop { position: 0; color: "transparent" }
            GradientStop { position: 1; color: "#B3000000" }
        }

        TextButton {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 16 }
            iconName: "save_alt"
            text: "保存"
            contentColor: "white"
            isBusy: page.isSaving
            onClicked: page.save()
        }
    }
}
