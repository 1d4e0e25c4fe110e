import Kivora.Shell
import Kivora.Ui

AppWindow {
    hasContent: (rootItem as RootPage)?.hasContent ?? false
    isRootAlwaysDark: (rootItem as RootPage)?.isAlwaysDark ?? false
    root: RootPage {}
}
