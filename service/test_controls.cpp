/*
 * Answers the /test/ routes and decides for each other request whether it shall go wrong. Planned
 * faults wait in planned_ in the order they came; the server asks nextFault() through its faultFor
 * hook, which counts the request and uses up the first plan that fits. The remaining routes hand
 * their values on to the sessions, mailed codes, configuration and releases that the running
 * service works with.
 */
#include "service/test_controls.h"

TestControls::TestControls(HttpServer& server, Sessions& sessions, MailedCodes& codes,
                           Configuration& configuration, Releases& releases)
    : sessions_(sessions)
    , codes_(codes)
    , configuration_(configuration)
    , releases_(releases) {
    // The hook and the routes keep a pointer to this object, so it has to outlive the server's
    // handling of requests.
    server.faultFor = [this](const Request& request) { return nextFault(request); };
    server.route("POST", "/test/faults", this, &TestControls::planFault);
    server.route("DELETE", "/test/faults", this, &TestControls::forgetFaults);
    server.route("GET", "/test/requests", this, &TestControls::countRequests);
    server.route("GET", "/test/code", this, &TestControls::lastCode);
    server.route("PUT", "/test/lifetimes", this, &TestControls::setLifetimes);
    server.route("PUT", "/test/configuration", this, &TestControls::changeConfiguration);
    server.route("POST", "/test/releases", this, &TestControls::publish);
    server.socketRoute("/test/echo", [](std::unique_ptr<QWebSocket> opened, const Request&) {
        // From here on the socket owns itself and is deleted once it disconnects; a unique_ptr
        // would close it at the end of this function.
        QWebSocket* socket = opened.release();
        QObject::connect(socket, &QWebSocket::textMessageReceived, socket, &QWebSocket::sendTextMessage);
        QObject::connect(socket, &QWebSocket::disconnected, socket, &QObject::deleteLater);
    });
}

// Paths under /test/ are neither counted nor broken, so forgetFaults() can be reached even while a
// plan with an empty prefix hits everything else.
std::optional<Fault> TestControls::nextFault(const Request& request) {
    if (request.path.startsWith("/test/"))
        return {};
    // Counted before a fault is looked for, so broken requests count too.
    ++requests_[request.path];
    for (auto planned = planned_.begin(); planned != planned_.end(); ++planned) {
        // A prefix of "/rooms" fits "/rooms/1" as well, and an empty method fits every method.
        if (!request.path.startsWith(planned->pathPrefix) ||
            (!planned->method.isEmpty() && planned->method != request.method))
            continue;
        // Copied first, because the erase below destroys the plan. The loop ends at once, so the
        // iterator is not used after that.
        const Fault fault = planned->fault;
        // With times at 2 the first hit leaves 1 and the second reaches 0 and removes the plan.
        if (--planned->times == 0)
            planned_.erase(planned);
        return fault;
    }
    return {};
}

Reply TestControls::planFault(Request request) {
    const QJsonObject body = request.json();
    Fault fault;
    fault.delayMs = body["delay_ms"].toInt();
    fault.status = body["status"].toInt();
    fault.body = body["body"].toString().toUtf8();
    fault.drop = body["drop"].toBool();
    fault.loseReply = body["lose_reply"].toBool();
    // A missing member becomes -1, the value that stands for no cut, and not 0.
    fault.cutAfter = body["cut_after"].toInteger(-1);
    planned_.push_back(
        {body["path"].toString(), body["method"].toString().toLatin1(), body["times"].toInt(1), fault});
    return QJsonObject();
}

Reply TestControls::forgetFaults(Request) {
    // The counts in requests_ stay.
    planned_.clear();
    return QJsonObject();
}

Reply TestControls::countRequests(Request request) {
    return QJsonObject{{"count", requests_.value(request.query["path"])}};
}

Reply TestControls::lastCode(Request request) {
    return QJsonObject{{"code", codes_.lastCodeFor(request.query["address"])}};
}

Reply TestControls::setLifetimes(Request request) {
    const QJsonObject body = request.json();
    // Only members that are present change anything; toInt() alone would turn a missing one into
    // 0.
    if (body.contains("access_token"))
        sessions_.setAccessTokenSeconds(body["access_token"].toInt());
    if (body.contains("mailed_code"))
        codes_.setLifetime(body["mailed_code"].toInt());
    return QJsonObject();
}

Reply TestControls::changeConfiguration(Request request) {
    configuration_.change(request.document());
    return QJsonObject();
}

Reply TestControls::publish(Request request) {
    releases_.publish(request.json());
    return QJsonObject();
}
