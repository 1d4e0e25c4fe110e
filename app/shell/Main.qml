import Kivora.Shell
import Kivora.Ui

AppWindow {
    hasContent: page.hasContent
    root: RootPage { id: page }
}
