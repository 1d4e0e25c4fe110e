#include "platform/html/html_text.h"

#include <QRegularExpression>
#include <QStringDecoder>

QString htmlText(const QByteArray& body, const QString& contentType) {
    static const QRegularExpression charset("charset\\s*=\\s*[\"']?([^\\s;\"']+)",
                                            QRegularExpression::CaseInsensitiveOption);
    QStringDecoder decoder(charset.match(contentType).captured(1).toLatin1().constData());
    if (!decoder.isValid())
        decoder = QStringDecoder::decoderForHtml(body);
    // Pages that name the small Chinese charset use the large one, as browsers know.
    if (qstricmp(decoder.name(), "GB2312") == 0)
        decoder = QStringDecoder("GB18030");
    return decoder(body);
}
