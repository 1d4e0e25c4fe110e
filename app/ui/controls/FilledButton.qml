import Kivora.Ui

/// The one main action of a page or dialog: FilledButton { text: "创建房间"; onClicked: page.create() }
BaseButton {
    containerColor: isDestructive ? Theme.error : Theme.primary
    contentColor: isDestructive ? Theme.onError : Theme.onPrimary

    ToastFloor {}
}
