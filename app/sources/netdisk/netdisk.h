#pragma once

class AppContext;

/// Adds what opens shares of the drives 123, Tianyi and 115. The screens are in pages/.
void addNetdisk(AppContext& context);
