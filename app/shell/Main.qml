import Kivora.Shell
import Kivora.Ui

AppWindow {
    root: RootPage {}
}
