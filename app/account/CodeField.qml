import QtQuick
import Kivora.Account
import Kivora.Ui

/// The six digits that came by mail.
FormTextField {
    label: AppStrings.text("验证码", "Code")
    characters: Qt.ImhDigitsOnly
}
