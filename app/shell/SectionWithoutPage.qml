import QtQuick
import Kivora.Ui

/// A section that the client does not have yet.
AppPage {
    id: page

    required property var section
    /// Where no side panel says whose home this is.
    required property bool hasWordmark

    hasBar: false
    title: section.label

    PageTitleRow {
        id: heading

        y: DesktopWindow.topInset
        width: parent.width
        title: page.section.label
        titleItem: page.hasWordmark ? wordmark : null

        HomeWordmark {
            id: wordmark
            visible: page.hasWordmark
        }
    }
    EmptyStateView {
        anchors { fill: parent; topMargin: heading.y + heading.height }
        iconName: page.section.iconName
        title: AppStrings.text(page.section.label + "还没有开放", "Not open yet")
    }
}
