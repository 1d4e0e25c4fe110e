#pragma once

class AppContext;

/// The stores of settings, which every feature may read.
void addSettings(AppContext& context);
