#pragma once

class AppContext;

/// Adds the pages of favourites, history and viewing archive, and the page of a video.
void addLibraryPages(AppContext& context);
