#include "app/settings/theme_provider.h"

ThemeProvider::ThemeProvider(Clock& clock, Preferences& preferences)
    : clock_(clock)
    , preferences_(preferences) {}
