import Kivora.AdminReleases

/// Changes a version that is published.
AppVersionSheet {
    id: sheet

    required property appVersion version

    title: "编辑版本"
    form: AppVersionEditDialog {
        id: dialog

        published: sheet.version
    }
    onAccepted: dialog.submit()
}
