import QtQuick
import Kivora.Ui

/// Signs in to an outside service with the cookie of a browser that is signed in there:
///
///     CookieSignInForm {
///         title: "粘贴 Cookie"
///         hint: "在浏览器登录后，从开发者工具复制完整的 Cookie。"
///         problem: page.problem
///         onSubmitted: page.submitCookie(cookie)
///     }
///
/// Its children stand beside its buttons.
ScrollingBody {
    id: form

    required property string title
    required property string hint
    property string problem
    /// The cookie is being checked.
    property bool isBusy: false
    property alias cookie: field.text
    default property alias others: buttons.data

    signal submitted

    maximumWidth: Columns.forms
    sideMargin: 16
    spacing: 16

    AppText {
        width: parent.width
        topPadding: 8
        text: form.title
        font: Theme.titleMedium
        Accessible.role: Accessible.Heading
    }
    AppText {
        width: parent.width
        text: form.hint
        color: Theme.onSurfaceVariant
        wrapMode: Text.Wrap
    }
    AppTextArea {
        id: field

        width: parent.width
        placeholderText: "在此粘贴 Cookie"
        characters: Qt.ImhLatinOnly
        minimumLines: 6
    }
    ProblemLine {
        width: parent.width
        text: form.problem
    }
    Flow {
        id: buttons

        width: parent.width
        spacing: 8

        FilledButton {
            iconName: "login"
            text: form.isBusy ? "登录中..." : "登录"
            isBusy: form.isBusy
            onClicked: form.submitted()
        }
        TonalButton {
            iconName: "content_paste"
            text: "粘贴"
            onClicked: field.pasteAll()
        }
    }
}
