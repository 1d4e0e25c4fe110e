import QtQuick
import QtQuick.Layouts
import QtQuick.Templates as T
import Kivora.Core
import Kivora.Reviews
import Kivora.Ui

/// Writes a review. Closes with what was sent.
AppPage {
    id: view

    property string initialTitle
    property Review review: null
    property bool isPreview: false
    /// From the start; the keyboard stays where it is while one is typed.
    readonly property bool hasTitle: review !== null || initialTitle !== ""
    readonly property real sideInset: Math.max(20, (width - Columns.forms) / 2 + 20)
    readonly property var visibilities: ({ "private": ["lock", "仅自己可见"], "friends": ["people", "朋友圈"], "public": ["public", "公开"] })

    scroller: scroller
    actions: [
        TextButton {
            anchors.verticalCenter: parent?.verticalCenter
            text: "取消"
            enabled: !page.isPublishing
            focusPolicy: Qt.TabFocus
            onClicked: page.leave()
        },
        FilledButton {
            anchors.verticalCenter: parent?.verticalCenter
            text: view.review ? "保存" : AppStrings.text("发布影评", "Publish Review")
            enabled: page.canPublish || page.isPublishing
            isBusy: page.isPublishing
            onClicked: page.publish()
        }
    ]

    ReviewComposerPage {
        id: page

        review: view.review
        title: view.initialTitle
        onCloseRequested: answer => view.route.close(answer)
        onEdited: (text, caret) => {
            FieldText.change(field, text, caret)
            field.forceActiveFocus()
        }
        onImageUploaded: markdown => field.insert(field.wasUsed ? field.selectionStart : field.length, markdown)
    }
    UnsentText {
        route: view.route
        place: view.review ? "review/" + view.review.key : "review/new" + (view.initialTitle && "/" + view.initialTitle)
        isNew: !view.review
        texts: [page.title, page.content, page.visibility]
        onFound: texts => {
            page.title = texts[0]
            page.content = texts[1]
            page.visibility = texts[2]
        }
    }
    Binding {
        target: view.route
        property: "holdsBack"
        value: true
    }
    Connections {
        target: view.route
        function onBackRequested() { page.leave() }
    }

    Flickable {
        id: scroller

        anchors { fill: parent; bottomMargin: foot.height }
        contentHeight: writing.height + 24
        clip: true
        T.ScrollBar.vertical: AppScrollBar {}

        Column {
            id: writing

            x: view.sideInset
            width: parent.width - 2 * x
            topPadding: 8
            spacing: 12
            enabled: !page.isPublishing

            T.TextField {
                id: titleField

                width: parent.width
                implicitHeight: 44
                focus: !view.hasTitle
                text: page.title
                validator: SingleLine { maximumLength: page.longestTitle }
                verticalAlignment: TextInput.AlignVCenter
                font.family: Theme.bodyLarge.family
                font.pixelSize: 22
                font.weight: Font.Bold
                color: Theme.textColor
                selectionColor: Theme.primary
                selectedTextColor: Theme.onPrimary
                selectByMouse: true
                Accessible.name: "标题"
                onTextEdited: page.title = text
                onAccepted: field.forceActiveFocus()

                AppText {
                    anchors.verticalCenter: parent.verticalCenter
                    visible: titleField.text === "" && titleField.preeditText === ""
                    text: "标题"
                    font: titleField.font
                    color: Theme.onSurfaceVariant
                    Accessible.ignored: true
                }
                EditMenu { editor: titleField }
            }
            T.TextArea {
                id: field

                /// Before that there is no place for a picture but the end.
                property bool wasUsed: false
                /// The place when Tab led away, since a field without the keyboard selects nothing.
                property var leftAt: null

                /// Where the selection began and where the caret stands.
                function place(): var {
                    if (leftAt !== null || !wasUsed)
                        return leftAt ?? [-1, -1]
                    return [selectionStart === cursorPosition ? selectionEnd : selectionStart, cursorPosition]
                }
                function leave(isForward: bool, reason: int): void {
                    leftAt = place()
                    nextItemInFocusChain(isForward).forceActiveFocus(reason)
                }

                width: parent.width
                // A click anywhere below the title goes on in the text.
                height: Math.max(implicitHeight, scroller.height - y - 24)
                implicitHeight: contentHeight
                visible: !view.isPreview
                focus: view.hasTitle
                text: page.content
                font.family: Theme.bodyLarge.family
                font.pixelSize: 16
                color: Theme.textColor
                selectionColor: Theme.primary
                selectedTextColor: Theme.onPrimary
                selectByMouse: true
                textFormat: TextEdit.PlainText
                wrapMode: TextEdit.Wrap
                // Tab leads on, as everywhere else.
                Keys.priority: Keys.BeforeItem
                Keys.onTabPressed: leave(true, Qt.TabFocusReason)
                Keys.onBacktabPressed: leave(false, Qt.BacktabFocusReason)
                Accessible.name: "影评"
                onActiveFocusChanged: {
                    wasUsed = wasUsed || activeFocus
                    if (activeFocus)
                        leftAt = null
                }
                onTextChanged: page.content = text
                onCursorRectangleChanged: {
                    const lower = field.y + cursorRectangle.y + cursorRectangle.height + 16
                    if (activeFocus && lower > scroller.contentY + scroller.height)
                        scroller.contentY = lower - scroller.height
                }

                AppText {
                    width: parent.width
                    visible: field.length === 0 && field.preeditText === ""
                    text: "写下你的影评...支持 Markdown：**加粗**、# 标题、> 引用、插图"
                    font: field.font
                    color: Theme.onSurfaceVariant
                    wrapMode: Text.Wrap
                    Accessible.ignored: true
                }
                EditMenu { editor: field }
            }
            ReviewBody {
                width: parent.width
                visible: view.isPreview && parts.length > 0
                parts: view.isPreview ? page.parts : []
            }
            AppText {
                visible: view.isPreview && page.parts.length === 0
                text: "还没有内容"
                color: Theme.onSurfaceVariant
            }
        }
    }
    Rectangle {
        id: foot

        anchors.bottom: parent.bottom
        width: parent.width
        height: tools.height + 56
        color: Theme.surface
        enabled: !page.isPublishing

        Divider { width: parent.width }
        Row {
            id: tools

            x: view.sideInset - 10
            height: visible ? 44 : 0
            visible: !view.isPreview

            Repeater {
                model: [
                    { text: "加粗", iconName: "format_bold", wraps: "**" },
                    { text: "斜体", iconName: "format_italic", wraps: "*" },
                    { text: "标题", iconName: "title", prefix: "## " },
                    { text: "引用", iconName: "format_quote", prefix: "> " },
                    { text: "列表", iconName: "format_list_bulleted", prefix: "- " }
                ]

                IconButton {
                    required property var modelData

                    anchors.verticalCenter: parent.verticalCenter
                    iconName: modelData.iconName
                    iconSize: 19
                    text: modelData.text
                    // A press by mouse leaves the text as it is selected.
                    focusPolicy: Qt.TabFocus
                    onClicked: {
                        const [anchor, caret] = field.place()
                        if (modelData.wraps)
                            page.wrapSelection(modelData.wraps, anchor, caret)
                        else
                            page.insertLinePrefix(modelData.prefix, anchor, caret)
                    }
                }
            }
            Item {
                anchors.verticalCenter: parent.verticalCenter
                width: 40
                height: 40

                IconButton {
                    visible: !page.isUploadingImage
                    iconName: "image"
                    iconSize: 19
                    text: "插入图片"
                    focusPolicy: Qt.TabFocus
                    onClicked: page.insertImage()
                }
                ProgressRing {
                    anchors.centerIn: parent
                    visible: page.isUploadingImage
                    size: 19
                }
            }
        }
        Divider {
            y: tools.height
            width: parent.width
            visible: tools.visible
        }
        RowLayout {
            x: view.sideInset - 12
            y: tools.height + 8
            width: parent.width - 2 * x
            spacing: 12

            TextButton {
                iconName: view.isPreview ? "edit" : "visibility"
                text: view.isPreview ? "继续写" : "预览"
                onClicked: {
                    view.isPreview = !view.isPreview
                    if (!view.isPreview)
                        field.forceActiveFocus()
                }
            }
            AppText {
                Layout.fillWidth: true
                readonly property bool isTooLong: page.content.length > page.longestContent

                text: isTooLong ? `${page.content.length} / ${page.longestContent} 字` : `${page.content.length} 字`
                color: isTooLong ? Theme.error : Theme.onSurfaceVariant
                font.pixelSize: 13
            }
            TextButton {
                readonly property var shown: view.visibilities[page.visibility] ?? view.visibilities["public"]

                iconName: shown[0]
                text: shown[1]
                focusPolicy: Qt.TabFocus
                onClicked: page.chooseVisibility()
            }
        }
    }
}
