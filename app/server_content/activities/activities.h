#pragma once

class AppContext;

/// Screens that the service describes.
void addActivities(AppContext& context);
