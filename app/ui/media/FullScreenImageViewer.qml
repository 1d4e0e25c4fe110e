import QtQuick
import Kivora.Core
import Kivora.Ui

/// Shows pictures over the whole window, to be zoomed and moved. Opened by name with the argument `url`, or
/// with `urls` and `index` for several of them.
///
/// Wheel, pinch, double click, "+" and "-" zoom; the arrow keys turn to the next picture.
AppPage {
    id: viewer

    property string url
    property var urls: [url]
    property int index: 0

    function turn(by: int) {
        const next = index + by
        if (next >= 0 && next < urls.length)
            index = next
    }

    title: AppStrings.text("图片", "Picture")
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

    ZoomArea {
        id: zoom
        anchors.fill: parent
        source: viewer.urls[viewer.index]
        onSwiped: by => viewer.turn(by)
    }

    ViewerButton {
        anchors { top: parent.top; right: parent.right; margins: 4; topMargin: DesktopWindow.topInset + 4 }
        iconName: "close"
        label: AppStrings.text("关闭", "Close")
        onClicked: viewer.route.back()
    }
    ViewerButton {
        // At the end the button goes, and below it lies the picture.
        readonly property bool takesQuickClicks: viewer.index > 1

        anchors { left: parent.left; leftMargin: 12; verticalCenter: parent.verticalCenter }
        visible: viewer.index > 0
        iconName: "chevron_left"
        label: AppStrings.text("上一张", "Previous")
        onClicked: viewer.turn(-1)
    }
    ViewerButton {
        readonly property bool takesQuickClicks: viewer.index < viewer.urls.length - 2

        anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
        visible: viewer.index < viewer.urls.length - 1
        iconName: "chevron_right"
        label: AppStrings.text("下一张", "Next")
        onClicked: viewer.turn(1)
    }
    AppText {
        anchors { bottom: parent.bottom; bottomMargin: 16; horizontalCenter: parent.horizontalCenter }
        visible: viewer.urls.length > 1
        text: (viewer.index + 1) + " / " + viewer.urls.length
        color: "white"
        font: Theme.labelLarge
    }
}
