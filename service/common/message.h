#pragma once

#include "platform/text/json.h"

#include <QByteArray>
#include <QHash>
#include <QJsonArray>
#include <QJsonObject>
#include <QList>
#include <QString>
#include <QStringList>

#include <exception>
#include <functional>

class QTcpSocket;

/// What a handler throws to refuse a request: the status and the text for the person who asked.
class Refusal : public std::exception {
public:
    Refusal(int status, QString detail)
        : status_(status)
        , detail_(std::move(detail)) {}

    int status() const { return status_; }
    const QString& detail() const { return detail_; }
    const char* what() const noexcept override { return "refused"; }

private:
    int status_;
    QString detail_;
};

/// One part of a multipart form: a field, or a file with its name and type.
struct FormPart {
    QString name;
    QString fileName;
    QByteArray type;
    QByteArray data;
};

/// One request, copied out of its connection so that a handler may keep it as long as it likes.
struct Request {
    QByteArray method;
    QString path;          ///< percent-decoded, for logs and counters
    QStringList arguments; ///< what stood at the {} of the route, percent-decoded
    QHash<QString, QString> query;
    QHash<QByteArray, QByteArray> headers; ///< names in lower case
    QByteArray body;
    QString address; ///< the sender's in the network

    /// The body as a JSON object; 422 when it is none.
    QJsonObject json() const;
    /// The same for documents that are kept and given back as they came: Qt's own JSON sorts the keys and
    /// writes 2.0 as 2.
    Json document() const;
    /// The body's form fields.
    QHash<QString, QString> form() const;
    /// The parts of a body that is a multipart form.
    QList<FormPart> parts() const;
    /// The one of that name; 422 when there is none.
    FormPart part(const QString& name) const;
};

/// Where the request found this service: "http://127.0.0.1:8787".
QString originOf(const Request& request);

/// Reads "a=1&b=2", with "+" for a space.
QHash<QString, QString> formFields(const QByteArray& text);

struct Reply {
    int status = 200;
    QByteArray type = "application/json";
    QByteArray body;
    QList<QPair<QByteArray, QByteArray>> headers;

    /// When set, the body is this part of a file, read while it is sent.
    QString file;
    qint64 fileStart = 0;
    qint64 fileLength = 0;

    /// When set, the body has no end: this writes it, for as long as the connection lives.
    std::function<void(QTcpSocket*)> stream;

    Reply() = default;
    Reply(const QJsonObject& object, int status = 200);
    Reply(const QJsonArray& array, int status = 200);
    Reply(const Json& document, int status = 200);
    Reply(const Refusal& refusal);

    qint64 length() const { return file.isEmpty() ? body.size() : fileLength; }
};
