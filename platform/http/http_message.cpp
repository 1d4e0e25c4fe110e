#include "platform/http/http_message.h"

#include <QRegularExpression>
#include <QStringDecoder>

QString HttpReply::text() const {
    static const QRegularExpression charset("charset\\s*=\\s*[\"']?([^\\s;\"']+)",
                                            QRegularExpression::CaseInsensitiveOption);
    const QString type = headers.value("Content-Type");
    QStringDecoder named(charset.match(type).captured(1).toLatin1().constData());
    if (named.isValid())
        return named(body);
    const bool isJson =
        type.section(';', 0, 0).trimmed().compare("application/json", Qt::CaseInsensitive) == 0;
    return isJson ? QString::fromUtf8(body) : QString::fromLatin1(body);
}
