import QtQuick
import QtQuick.Layouts
import Kivora.Core
import Kivora.Reviews
import Kivora.Ui

/// A review in full, and what people say about it.
AppPage {
    id: view

    required property Review review

    scroller: list

    ReviewCommentsSheet {
        id: page

        review: view.review
        onSent: {
            field.text = ""
            list.forceActiveFocus()
            list.isOwnExpected = true
        }
        onLeft: view.route.close()
    }
    UnsentText {
        route: view.route
        place: "comment/" + view.review.key
        texts: [page.text]
        onFound: texts => field.text = texts[0]
    }
    Binding {
        target: view.route
        property: "holdsBack"
        value: true
    }
    Connections {
        target: view.route
        function onBackRequested(): void { page.leave() }
    }
    // Not a PagedListView: the review itself is there whatever becomes of the comments.
    AppListView {
        id: list

        /// One's own comment comes last, and is shown as soon as it is there.
        property bool isOwnExpected: false

        onCountChanged: {
            if (!isOwnExpected || count === 0)
                return
            isOwnExpected = false
            Qt.callLater(positionViewAtEnd)
        }
        anchors { fill: parent; bottomMargin: writing.height }
        sideMargin: 20
        model: page.comments
        Component.onCompleted: page.comments.loadMore()
        header: Column {
            width: list.rowWidth
            topPadding: 4
            spacing: 18

            RowLayout {
                width: parent.width
                spacing: 10

                Avatar {
                    size: 36
                    name: view.review.authorName
                    source: view.review.authorAvatar
                }
                ColumnLayout {
                    Layout.fillWidth: true
                    spacing: 2

                    AppText {
                        Layout.fillWidth: true
                        text: view.review.authorName
                        font.weight: Font.Bold
                    }
                    AppText {
                        Layout.fillWidth: true
                        text: page.formatTime(view.review.createdAt)
                        color: Theme.onSurfaceVariant
                        font.pixelSize: 12
                    }
                }
            }
            AppText {
                width: parent.width
                visible: text !== ""
                text: view.review.title
                font.pixelSize: 21
                font.weight: Font.ExtraBold
                lineHeight: 1.3
                wrapMode: Text.Wrap
                Accessible.role: Accessible.Heading
            }
            ReviewBody {
                width: parent.width
                visible: parts.length > 0
                parts: view.review.parts
            }
            ReviewMarks {
                width: parent.width
                review: view.review
            }
            LikeCommentBar {
                review: view.review
                onCommentRequested: field.forceActiveFocus()
            }
            AccentLabel {
                width: parent.width
                label: `评论 ${view.review.commentCount}`
            }
            Item {
                width: parent.width
                height: 56
                visible: list.count === 0

                ProgressRing {
                    anchors.centerIn: parent
                    visible: page.comments.isLoading
                    size: 24
                }
                AppText {
                    anchors.centerIn: parent
                    visible: page.comments.isAtEnd && !page.comments.isLoading
                    text: "还没有评论，来说第一句"
                    color: Theme.onSurfaceVariant
                    font.pixelSize: 13
                }
                RowLayout {
                    anchors.fill: parent
                    visible: page.comments.errorText !== ""

                    AppText {
                        Layout.fillWidth: true
                        text: page.comments.errorText
                        color: Theme.onSurfaceVariant
                        wrapMode: Text.Wrap
                    }
                    TextButton {
                        text: "重试"
                        onClicked: page.comments.retry()
                    }
                }
            }
        }
        delegate: ReviewCommentRow {
            width: list.rowWidth
            onRemoved: page.remove(item.key)
        }
    }
    Rectangle {
        id: writing

        anchors.bottom: parent.bottom
        width: parent.width
        height: row.y + row.height + 12
        color: Theme.surface

        ToastFloor {}
        Divider { width: parent.width }
        AccentLabel {
            id: heading

            x: list.leftMargin
            y: 10
            width: list.rowWidth
            label: "写评论"

            AppText {
                text: page.lengthNote
                color: page.isFull ? Theme.error : Theme.onSurfaceVariant
                font: Theme.bodySmall
            }
        }
        RowLayout {
            id: row

            x: list.leftMargin
            y: heading.y + heading.height + 8
            width: list.rowWidth
            spacing: 14

            AppTextArea {
                id: field

                Layout.fillWidth: true
                minimumLines: 1
                maximumLines: 4
                placeholderText: "说点什么..."
                enabled: !page.isSending
                onTextChanged: {
                    // Where there is no room left, nothing more can be typed.
                    const excess = page.excessBefore(text, cursorPosition)
                    if (excess > 0)
                        remove(cursorPosition - excess, cursorPosition)
                    else
                        page.text = text
                }
            }
            FilledButton {
                Layout.alignment: Qt.AlignTop
                Layout.topMargin: 2
                text: page.isSending ? "发表中" : "发表"
                isBusy: page.isSending
                enabled: page.canSend || page.isSending
                onClicked: page.send()
            }
        }
    }
}
