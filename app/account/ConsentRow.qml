import QtQuick
import Kivora.Account
import Kivora.Ui

/// Whether the person accepts the terms, with the links to read them.
Item {
    id: row

    required property AuthPage page

    /// Whoever was asked here for consent goes on as from the last field.
    function submit(event: KeyEvent): void {
        if (!event.isAutoRepeat)
            page.submitForm()
    }

    implicitHeight: Math.max(box.height, words.height)

    ToastFloor {}
    Connections {
        target: row.page
        function onConsentWanted() { box.forceActiveFocus(Qt.TabFocusReason) }
    }
    AppCheckBox {
        id: box
        anchors.verticalCenter: parent.verticalCenter
        x: -7
        width: 36
        boxSize: 22
        checked: row.page.hasAcceptedTerms
        Accessible.name: AppStrings.text("我已阅读并同意用户协议和隐私政策", "I accept the terms and the privacy policy")
        onToggled: row.page.hasAcceptedTerms = checked
        Keys.onReturnPressed: event => row.submit(event)
        Keys.onEnterPressed: event => row.submit(event)
    }
    Flow {
        id: words
        anchors { left: box.right; leftMargin: 3; right: parent.right; verticalCenter: parent.verticalCenter }

        AppText {
            text: AppStrings.text("我已阅读并同意", "I have read and accept the ")
            color: Theme.onSurfaceVariant
            Accessible.ignored: true
            TapHandler {
                onTapped: {
                    row.page.hasAcceptedTerms = !row.page.hasAcceptedTerms
                    DoubleClickGuard.swallowSecondPress()
                }
            }
        }
        LinkText {
            text: AppStrings.text("《用户协议》", "terms of use")
            Accessible.name: AppStrings.text("打开用户协议", "Open the terms of use")
            onClicked: row.page.openTerms()
        }
        AppText {
            text: AppStrings.text("和", " and the ")
            color: Theme.onSurfaceVariant
            Accessible.ignored: true
        }
        LinkText {
            text: AppStrings.text("《隐私政策》", "privacy policy")
            Accessible.name: AppStrings.text("打开隐私政策", "Open the privacy policy")
            onClicked: row.page.openPrivacy()
        }
    }
}
