import Kivora.Ui

/// A row that leads on: to a page, a question, the browser.
ActionTile {
    Icon {
        name: "chevron_right"
        size: 20
    }
}
