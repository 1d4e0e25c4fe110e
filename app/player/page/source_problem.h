#pragma once

#include "platform/http/http_client.h"

/// Why an address gives no video, asked of its host: the link has run out, or leads to a web page. The
/// player's own words where the host has none that help.
Task<QString> explainSourceProblem(HttpClient* http, HttpRequest request, QString playersWords);
/// The same from what the host answered; empty when that explains nothing.
QString sourceProblem(int status, const QString& contentType, const QByteArray& body);
