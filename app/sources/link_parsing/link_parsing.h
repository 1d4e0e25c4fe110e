#pragma once

class AppContext;

/// Adds the page "LinkParsePage".
void addLinkParsing(AppContext& context);
