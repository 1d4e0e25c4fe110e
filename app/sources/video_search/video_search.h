#pragma once

class AppContext;

/// The searches in all rule sources, and that for everything.
void addVideoSearch(AppContext& context);
