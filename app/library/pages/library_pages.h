#pragma once

class AppContext;

/// Adds the pages of favourites, history and viewing archive, and the page of a video; and the way from
/// the history back into a room.
void addLibraryPages(AppContext& context);
