#pragma once

class Navigator;

/// Adds the dialogs and pages of the kit, so that they can be opened by name.
void addKitViews(Navigator& navigator);
