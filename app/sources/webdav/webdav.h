#pragma once

class AppContext;

/// The person's own files on WebDAV and AList servers.
void addWebDav(AppContext& context);
