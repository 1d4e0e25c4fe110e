import Kivora.AdminReleases
import Kivora.Core

/// Asks for a new version and publishes it.
AppVersionSheet {
    id: sheet

    title: "发布新版本"
    confirmLabel: "发布"
    form: AppVersionPublishDialog { id: dialog }
    onAccepted: dialog.submit()

    UnsentText {
        route: sheet.route
        place: "release/new"
        form: dialog
        onFound: sheet.holdsUnsent = true
    }
}
