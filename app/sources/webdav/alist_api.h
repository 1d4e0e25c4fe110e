#pragma once

#include "app/sources/webdav/webdav_account.h"

/// AList's own interface, which knows where a file really lies. Neither of these fails: without an answer
/// the files still play through WebDAV.

/// A new token; empty when the server gives none.
Task<QString> loginAList(HttpClient& http, WebDavAccount account);
/// The direct address of a file; empty when the server has none.
Task<QString> fetchAlistRawUrl(HttpClient& http, WebDavAccount account, QString path);
