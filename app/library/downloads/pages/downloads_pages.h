/*
 * Declares the one call that makes the downloads pages known to navigation.
 */
#pragma once

class AppContext;

void addDownloadsPages(AppContext& context);
