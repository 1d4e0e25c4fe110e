#pragma once

class AppContext;

/// Adds the client of the person's Quark drive. The screens are in pages/ and in quark_browser.
void addQuark(AppContext& context);
