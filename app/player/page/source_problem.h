#pragma once

#include "platform/http/http_client.h"

/// Why an address gives no video.
struct AddressProblem {
    /// Empty when its host has no words that help.
    QString text;
    /// The host no longer takes the address: only another one helps.
    bool isRefused = false;
    /// The host is in trouble or cannot be reached, which often passes.
    bool isHostAway = false;
};
/// Asks the host.
Task<AddressProblem> findSourceProblem(HttpClient* http, HttpRequest request);
/// The same from what the host answered; empty when that explains nothing.
QString sourceProblem(int status, const QString& contentType, const QByteArray& body);
