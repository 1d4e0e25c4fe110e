#pragma once

class AppContext;

/// Adds the page "VideoSniffPage", which finds the videos of a web page. With the argument `initialUrl` it
/// begins at once.
void addSniffing(AppContext& context);
