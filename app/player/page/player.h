#pragma once

class AppContext;

/// Adds the page "VanteloVideoPlayer": a video over the whole window. Its argument `video` has keys named and
/// typed like the properties of PlayerParameters; only videoUrl, or playlist, is needed.
///
///     const QVariantMap video{{"videoUrl", address}, {"title", name}, {"startPosition", milliseconds}};
///     navigator.show("VanteloVideoPlayer", {{"video", video}});
void addPlayer(AppContext& context);
