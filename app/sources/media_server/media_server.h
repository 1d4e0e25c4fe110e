#pragma once

class AppContext;

/// Adds the session with the person's media server and all that it answers. The screens are in pages/.
void addMediaServer(AppContext& context);
