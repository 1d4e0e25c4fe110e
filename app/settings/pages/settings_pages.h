#pragma once

class AppContext;

/// The settings' screens.
void addSettingsPages(AppContext& context);
