import Kivora.AdminConfiguration
import Kivora.Ui

/// A whole number of the configuration.
NumberField {
    required property AdminAppConfigPage page
    required property string path
    required property int byDefault

    value: (page.revision, page.readPath(path, byDefault))
    onTextEdited: if (isValid) page.writePath(path, typed)
    onEdited: count => page.writePath(path, count)
}
