#pragma once

class AppContext;

/// The kit: theme, window, pictures, and the dialogs and pages that it brings along.
void addUi(AppContext& context);
