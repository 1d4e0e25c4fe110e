#pragma once

#include "platform/http/http_client.h"

/// What is wrong with a source itself; its text says so in full.
class SourceProblem : public Failure {
public:
    using Failure::Failure;
};

/// A GET to a source or to a list of them, with the limits that hold for strangers. Any status is a result.
/// Fails with SourceProblem when there is no connection.
Task<HttpReply> askSource(HttpClient& http, QString address, milliseconds timeout = 10s);

/// Whether a source can be reached, and what it says.
struct SourceTestResult {
    bool isOk = false;
    QString message;
};
Task<SourceTestResult> testSource(HttpClient& http, const Clock& clock, QString address);
