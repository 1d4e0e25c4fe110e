#pragma once

#include "platform/http/http_client.h"

/// An HLS film into which others were put, as a file that the player library reads as one film. Empty where
/// the address itself does as well. The files are written into the folder, which has to stay while the film
/// plays.
Task<QString> joinedParts(HttpClient* http, QString address, HttpHeaders headers, QString folder);
