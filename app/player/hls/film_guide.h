#pragma once

#include "platform/http/http_client.h"

/// Whether it is a list of segments; only these may need a guide.
bool mayNeedGuide(const QString& address);

/// The player library cannot seek in HLS films whose segments are MP4, and takes the first border in a film
/// for its end. This writes a file that leads it through such a film; empty where the address itself does as
/// well. The files are written into the folder, which has to stay while the film plays.
Task<QString> filmGuide(HttpClient* http, QString address, HttpHeaders headers, QString folder);
