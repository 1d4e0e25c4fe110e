import QtQuick
import Kivora.RoomPanels
import Kivora.Ui

/// The room's bot, to be summoned or sent away.
ActionTile {
    id: tile

    required property RoomBot bot

    title: bot.title
    subtitle: bot.subtitle
    iconName: "smart_toy"
    isIconOutlined: !bot.isActive
    isTappable: bot.canAct
    onClicked: bot.act()

    LoadingSpinner {
        visible: tile.bot.isBusy
        implicitWidth: 20
        implicitHeight: 20
    }
    Icon {
        visible: !tile.bot.isBusy
        name: "chevron_right"
        size: 20
        color: Theme.onSurfaceVariant
    }
}
