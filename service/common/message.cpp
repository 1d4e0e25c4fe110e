#include "service/common/message.h"

#include <QJsonDocument>

QJsonObject Request::json() const {
    const QJsonDocument document = QJsonDocument::fromJson(body);
    if (!document.isObject())
        throw Refusal(422, QStringLiteral("请求格式错误"));
    return document.object();
}

QHash<QString, QString> Request::form() const { return formFields(body); }

QString originOf(const Request& request) {
    return "http://" + QString::fromLatin1(request.headers.value("host"));
}

QHash<QString, QString> formFields(const QByteArray& text) {
    const auto decoded = [](QByteArray part) {
        return QString::fromUtf8(QByteArray::fromPercentEncoding(part.replace('+', ' ')));
    };
    QHash<QString, QString> fields;
    for (const QByteArray& pair : text.split('&')) {
        const qsizetype equals = pair.indexOf('=');
        if (equals > 0)
            fields.insert(decoded(pair.left(equals)), decoded(pair.mid(equals + 1)));
        else if (!pair.isEmpty() && equals < 0)
            fields.insert(decoded(pair), QString());
    }
    return fields;
}

Reply::Reply(const QJsonObject& object, int status)
    : status(status)
    , body(QJsonDocument(object).toJson(QJsonDocument::Compact)) {}

Reply::Reply(const QJsonArray& array, int status)
    : status(status)
    , body(QJsonDocument(array).toJson(QJsonDocument::Compact)) {}

Reply::Reply(const Refusal& refusal)
    : Reply(QJsonObject{{"detail", refusal.detail()}}, refusal.status()) {}
