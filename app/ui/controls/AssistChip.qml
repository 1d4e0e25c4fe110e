import Kivora.Ui

/// A small action that fits the moment: AssistChip { text: "复制链接"; iconName: "link"; onClicked: … }
BaseChip {}
