#pragma once

class AppContext;

/// Adds the screens of the media server, and how the library opens what comes from there.
void addMediaServerPages(AppContext& context);
