import QtQuick
import Kivora.Ui

/// A section that the client does not have yet.
AppPage {
    id: page

    required property string iconName
    /// Where no side panel says whose home this is.
    required property bool hasWordmark

    hasBar: false

    PageTitleRow {
        id: heading

        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(parent.width, Columns.lists)
        title: page.title
        visible: !page.hasWordmark
    }
    HomeWordmark {
        x: heading.x + 20
        y: DesktopWindow.topInset + 14
        visible: page.hasWordmark
    }
    EmptyStateView {
        anchors { fill: parent; topMargin: heading.height }
        iconName: page.iconName
        title: AppStrings.text(page.title + "还没有开放", "Not open yet")
    }
}
