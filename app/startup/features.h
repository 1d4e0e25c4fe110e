#pragma once

class AppContext;

/// Adds every feature of the client, lower ones first. Core, settings and the kit are there already.
void addFeatures(AppContext& context);
