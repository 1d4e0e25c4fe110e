import Kivora.AdminConfiguration
import Kivora.Ui

/// A switch for one value of the configuration.
AppSwitch {
    required property AdminAppConfigPage page
    required property string path
    required property bool byDefault

    checked: (page.revision, page.readPath(path, byDefault))
    onToggled: page.writePath(path, checked)
}
