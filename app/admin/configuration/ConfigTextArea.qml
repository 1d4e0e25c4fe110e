import Kivora.AdminConfiguration
import Kivora.Ui

/// A longer text of the configuration. What it shows while there is none is not written back.
AppTextArea {
    required property AdminAppConfigPage page
    required property string path
    property string byDefault
    readonly property string stored: (page.revision, page.readPath(path, byDefault))

    text: stored
    onTextChanged: if (text !== stored) page.writePath(path, text)
}
