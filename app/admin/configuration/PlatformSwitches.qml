import QtQuick
import QtQuick.Layouts
import Kivora.AdminConfiguration
import Kivora.Ui

/// One thing that is switched for each platform of its own.
RowLayout {
    id: row

    required property AdminAppConfigPage page
    required property string label
    required property string android
    required property string ios
    required property bool byDefault

    spacing: 16

    AppText {
        Layout.fillWidth: true
        text: row.label
        wrapMode: Text.Wrap
        Accessible.ignored: true
    }
    ConfigSwitch {
        page: row.page
        path: row.android
        byDefault: row.byDefault
        Accessible.name: row.label + " Android"
    }
    ConfigSwitch {
        page: row.page
        path: row.ios
        byDefault: row.byDefault
        Accessible.name: row.label + " iOS"
    }
}
