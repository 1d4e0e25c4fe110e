#pragma once

class AppContext;

/// The seasons' schedule with its titles.
void addBangumi(AppContext& context);
