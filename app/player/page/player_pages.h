#pragma once

#include "app/core/navigator.h"

/// Adds the page "VanteloVideoPlayer": a video over the whole window. Its arguments are named and typed like
/// the properties of PlayerParameters; only videoUrl, or playlist, is needed.
///
///     const QVariantMap video{{"videoUrl", address}, {"title", name}, {"startPosition", milliseconds}};
///     co_await navigator.open("VanteloVideoPlayer", video);
void addPlayerPages(Navigator& navigator);
