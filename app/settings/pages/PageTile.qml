import Kivora.Core
import Kivora.Ui

/// A row that opens a page of another feature. It is not there as long as this client does not have it.
NavMenuTile { visible: Navigator.knows(page) }
