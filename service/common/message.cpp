/*
 * Turns raw request bodies into JSON, form fields or multipart parts, and values into replies. A
 * multipart body is first cut at its boundaries, then partOf reads the head of each part with the
 * help of quoted. json, document and part throw a Refusal with 422 when the body does not hold
 * what was asked for. Nothing is cached: each call parses the body again.
 */
#include "service/common/message.h"

#include <QJsonDocument>

namespace {

/// What stands in quotation marks after the key of a part's head, in which %22 stands for such a mark.
QString quoted(const QByteArray& line, const QByteArray& key) {
    const qsizetype start = line.indexOf(key + "=\"");
    if (start < 0)
        return {};
    const qsizetype from = start + key.size() + 2;
    return QString::fromUtf8(line.mid(from, line.indexOf('"', from) - from).replace("%22", "\""));
}

FormPart partOf(const QByteArray& head, const QByteArray& data) {
    FormPart part{.data = data};
    for (const QByteArray& line : head.split('\n')) {
        if (line.toLower().startsWith("content-disposition:")) {
            // The leading space keeps `filename=` from being taken for `name=`.
            part.name = quoted(line, " name");
            part.fileName = quoted(line, "filename");
        } else if (line.toLower().startsWith("content-type:")) {
            part.type = line.mid(13).trimmed();
        }
    }
    return part;
}

} // namespace

QJsonObject Request::json() const {
    const QJsonDocument document = QJsonDocument::fromJson(body);
    if (!document.isObject())
        throw Refusal(422, QStringLiteral("请求格式错误"));
    return document.object();
}

Json Request::document() const {
    std::optional<Json> document = parseJson(body);
    if (!document || !document->is_object())
        throw Refusal(422, QStringLiteral("请求格式错误"));
    return *std::move(document);
}

QHash<QString, QString> Request::form() const { return formFields(body); }

QList<FormPart> Request::parts() const {
    const QByteArray type = headers.value("content-type");
    const qsizetype mark = type.indexOf("boundary=");
    if (!type.startsWith("multipart/form-data") || mark < 0)
        return {};
    // A boundary counts only at the start of a line, so the line break is part of what is searched
    // for; the body gets one in front so that its first boundary is found as well.
    const QByteArray boundary = "\r\n--" + type.mid(mark + 9).split(';').first().trimmed().replace('"', "");
    const QByteArray text = "\r\n" + body;
    QList<FormPart> parts;
    for (qsizetype from = text.indexOf(boundary), to; from >= 0; from = to) {
        from += boundary.size();
        to = text.indexOf(boundary, from);
        const qsizetype head = text.indexOf("\r\n\r\n", from);
        // After the closing boundary no other follows, so `to` is -1 and the loop ends there. A
        // part whose head has no blank line before the next boundary ends it, too.
        if (to < 0 || head < 0 || head > to)
            break;
        parts.append(partOf(text.mid(from, head - from), text.mid(head + 4, to - head - 4)));
    }
    return parts;
}

FormPart Request::part(const QString& name) const {
    for (const FormPart& part : parts())
        if (part.name == name)
            return part;
    throw Refusal(422, QStringLiteral("缺少字段: ") + name);
}

QString originOf(const Request& request) {
    return "http://" + QString::fromLatin1(request.headers.value("host"));
}

QHash<QString, QString> formFields(const QByteArray& text) {
    // Plus signs are replaced before the percent codes are decoded, so that %2B still comes out as
    // a plus: `a%2Bb+c` gives `a+b c`.
    const auto decoded = [](QByteArray part) {
        return QString::fromUtf8(QByteArray::fromPercentEncoding(part.replace('+', ' ')));
    };
    QHash<QString, QString> fields;
    for (const QByteArray& pair : text.split('&')) {
        const qsizetype equals = pair.indexOf('=');
        // `a=` and a bare `a` both give an empty value, and `=1` is dropped. Of two equal keys the
        // later wins.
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

Reply::Reply(const Json& document, int status)
    : status(status)
    , body(jsonBytes(document)) {}

Reply::Reply(const Refusal& refusal)
    : Reply(QJsonObject{{"detail", refusal.detail()}}, refusal.status()) {}
