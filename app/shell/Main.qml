import Kivora.Shell
import Kivora.Ui

AppWindow {
    hasContent: (rootItem as RootPage)?.hasContent ?? false
    root: RootPage {}
}
