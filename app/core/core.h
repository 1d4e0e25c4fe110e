#pragma once

class AppContext;

/// What every feature stands on: requests, preferences, the session, pages and notices. The context has its
/// Clock and ProcessSettings already.
void addCore(AppContext& context);
