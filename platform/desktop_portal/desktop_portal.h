#pragma once

/// Whether the desktop's own dialogs, like the one that chooses a file, can be had by now through the service
/// that opens them for other programs. Starts none: that can take half a minute.
bool hasDesktopPortal();
