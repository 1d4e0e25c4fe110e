#pragma once

class Navigator;

/// Adds the settings' screens, so that they can be opened by name.
void addSettingsPages(Navigator& navigator);
