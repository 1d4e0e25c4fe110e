#pragma once

#include "service/accounts/sessions.h"
#include "service/common/http_server.h"

/// One question at a time to each user, and what they answered.
class Surveys {
public:
    Surveys(HttpServer& server, Database& database, Sessions& sessions);

    /// A question of each kind.
    void addDemo();

private:
    void add(const QJsonObject& survey);
    /// 404 when there is none.
    QVariantMap find(const QString& id) const;
    QJsonObject results(const QVariantMap& survey) const;
    Reply active(Request request);
    Reply answered(Request request);
    Reply answer(Request request);
    Reply dismiss(Request request);
    Reply currentResults(Request request);

    Database& database_;
    Sessions& sessions_;
};
