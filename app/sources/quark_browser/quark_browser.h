/*
 * Declares the one call that registers the drive's pages.
 */
#pragma once

class AppContext;

void addQuarkBrowser(AppContext& context);
