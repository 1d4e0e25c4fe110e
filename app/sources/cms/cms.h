#pragma once

class AppContext;

/// The person's own sources, and the client that asks them.
void addCms(AppContext& context);
