import Kivora.AdminReleases

/// Asks for a new version and publishes it.
AppVersionSheet {
    title: "发布新版本"
    confirmLabel: "发布"
    form: AppVersionPublishDialog { id: dialog }
    onAccepted: dialog.submit()
}
