import Kivora.AdminConfiguration
import Kivora.Ui

/// A whole number of the configuration.
NumberField {
    required property AdminAppConfigPage page
    required property string path
    required property int byDefault

    isLive: true
    value: (page.revision, page.readPath(path, byDefault))
    onEdited: count => page.writePath(path, count)
}
