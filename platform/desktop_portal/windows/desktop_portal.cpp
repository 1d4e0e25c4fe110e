#include "platform/desktop_portal/desktop_portal.h"

// Here every program has the system's dialogs.

bool hasDesktopPortal() { return false; }
