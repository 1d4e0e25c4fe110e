import QtQuick
import Kivora.Settings
import Kivora.SettingsPages
import Kivora.Ui

/// Chooses how the product name is drawn on the home page.
SheetFrame {
    id: sheet

    head: SheetHead {
        title: "首页标题样式"
        subtitle: "选择后立即生效"
    }
    Column {
        x: 16
        width: parent.width - 32
        bottomPadding: 24
        spacing: 12

        TitleStyleCard {
            width: parent.width
            style: HomeWordmarkStyle.splitTone
            text: "双色分写"
            description: "Kivo 墨色、Ra 主色，词尾带信号点"
        }
        TitleStyleCard {
            width: parent.width
            style: HomeWordmarkStyle.echo
            text: "同频双影"
            description: "主色字影错开，进入首页时合拢"
        }
    }
}
