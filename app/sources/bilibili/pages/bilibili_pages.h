#pragma once

class AppContext;

/// Adds the pages "BilibiliParsePage" (with "link" it begins at once), "BilibiliSearchPage" and
/// "BilibiliTvLoginDialog", and bilibili's place among the sources.
void addBilibiliPages(AppContext& context);
