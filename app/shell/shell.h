#pragma once

class AppContext;

/// The home page with the pages of its own.
void addShell(AppContext& context);
