import Kivora.AdminConfiguration
import Kivora.Ui

/// A longer text of the configuration. What it shows while there is none is not written back.
AppTextArea {
    required property AdminAppConfigPage page
    required property string path
    property string byDefault
    readonly property string stored: (page.revision, page.readPath(path, byDefault))

    /// As the editor gives back what it was given.
    function edited(text: string): string {
        return text.replace(/\r\n|[\r\u2028\u2029]/g, "\n").replace(/\u00a0/g, " ")
    }

    text: stored
    onTextChanged: if (text !== edited(stored)) page.writePath(path, text)
}
