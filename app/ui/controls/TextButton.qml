import Kivora.Ui

/// The quietest action, such as "取消" in a dialog: TextButton { text: "取消" }
BaseButton {
    leftPadding: 12
    rightPadding: 12
    contentColor: isDestructive ? Theme.error : Theme.primary
}
