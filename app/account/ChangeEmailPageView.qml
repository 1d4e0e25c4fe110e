import QtQuick
import QtQuick.Templates as T
import Kivora.Account
import Kivora.Ui

/// Binds another e-mail address to the account; closes with true once it is changed.
AppPage {
    id: view

    /// The present address, where the opener knows it.
    property string email

    title: AppStrings.text("换绑邮箱", "Change e-mail")

    ChangeEmailPage {
        id: emailChange
        givenEmail: view.email
        onDone: view.route.close(true)
    }

    Flickable {
        id: scroller

        anchors.fill: parent
        contentWidth: width
        contentHeight: body.implicitHeight
        boundsBehavior: Flickable.StopAtBounds
        T.ScrollBar.vertical: AppScrollBar {}

        ResponsiveBody {
            id: body

            width: scroller.width
            topPadding: 16
            bottomPadding: 32

            Column {
                id: column

                readonly property bool isSideBySide: width >= 720

                AccentSectionHeading {
                    width: column.width
                    title: AppStrings.text("换绑邮箱", "Change e-mail")
                    subtitle: AppStrings.text("换绑后请使用新邮箱登录，原邮箱立即失效",
                                              "You then sign in with the new address; the old one stops working at once")
                }
                Item { width: 1; height: 16 }
                Item {
                    width: column.width
                    height: column.isSideBySide ? Math.max(form.height, information.height) : form.y + form.height

                    ChangeEmailForm {
                        id: form
                        y: column.isSideBySide ? 0 : information.height + 24
                        width: column.isSideBySide ? column.width - information.width - 24 : column.width
                        focus: true
                        change: emailChange
                    }
                    ChangeEmailNotes {
                        id: information
                        x: column.isSideBySide ? column.width - width : 0
                        width: column.isSideBySide ? 300 : column.width
                        email: emailChange.currentEmail
                    }
                }
                Item { width: 1; height: 32 }
                FilledButton {
                    objectName: "change_email_submit_button"
                    anchors.right: parent.right
                    width: column.isSideBySide ? 220 : column.width
                    height: 48
                    iconName: "check"
                    isBusy: emailChange.isSubmitting
                    text: isBusy ? AppStrings.text("提交中…", "Changing…") : AppStrings.text("确认换绑", "Change e-mail")
                    onClicked: emailChange.submitForm()
                }
            }
        }
    }
}
