#pragma once

#include "app/core/navigator.h"
#include "platform/preferences/preferences.h"

/// Greets whoever is in a room on the lovers' evening of 2025, once.
class FestivalGreeting {
public:
    explicit FestivalGreeting(AppContext& context);

private:
    Preferences& preferences_;
    Navigator& navigator_;
    Timer timer_;
};
