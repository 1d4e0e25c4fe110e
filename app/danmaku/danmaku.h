#pragma once

class AppContext;

/// What others wrote about a video, flying over its picture: the player that shows it, and its settings.
void addDanmaku(AppContext& context);
