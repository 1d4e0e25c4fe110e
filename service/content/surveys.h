#pragma once

#include "service/accounts/admin_routes.h"

/// One question at a time to each user, and what they answered. Administrators write the questions.
class Surveys {
public:
    Surveys(HttpServer& server, Database& database, Sessions& sessions);

    /// A question of each kind.
    void addDemo();

private:
    void add(const QJsonObject& survey);
    /// From people of the demo, one each.
    void addAnswers(int survey, const QList<QJsonObject>& answers);
    /// 404 when there is none.
    QVariantMap find(const QString& id) const;
    /// The newest first; who only wants to hear no more of it has given none.
    QList<QVariantMap> answersTo(const QVariantMap& survey) const;
    QJsonObject results(const QVariantMap& survey) const;
    Reply active(Request request);
    Reply answered(Request request);
    Reply answer(Request request);
    Reply dismiss(Request request);
    Reply currentResults(Request request);

    Reply list(Request request);
    Reply create(Request request);
    Reply update(Request request);
    Reply toggle(Request request);
    Reply remove(Request request);
    Reply answers(Request request);

    Database& database_;
    Sessions& sessions_;
};
