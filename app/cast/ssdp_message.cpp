/*
 * Reads SSDP datagrams into a table of headers and writes search requests.
 */
#include "app/cast/ssdp_message.h"

#include <QStringList>

std::optional<SsdpMessage> SsdpMessage::parse(const QString& text) {
    static const QStringList starts = {"M-SEARCH", "NOTIFY", "HTTP/1.1", "HTTP/1.0"};
    const QStringList lines = text.split('\n');
    if (!starts.contains(lines.first().trimmed().section(' ', 0, 0)))
        return {};
    SsdpMessage message;
    for (const QString& line : lines.mid(1)) {
        // Splits at the first colon, so those within an address survive. Lines without a name are
        // skipped, and of repeated headers the last one wins.
        const qsizetype colon = line.trimmed().indexOf(':');
        if (colon > 0)
            message.headers_[line.trimmed().left(colon).trimmed().toUpper()] =
                line.trimmed().mid(colon + 1).trimmed();
    }
    return message;
}

QByteArray SsdpMessage::search(const QString& target, int seconds) {
    // The two empty entries produce the blank line that ends the headers.
    const QStringList lines = {"M-SEARCH * HTTP/1.1",
                               "HOST: 239.255.255.250:1900",
                               "ST: " + target,
                               "MX: " + QString::number(seconds),
                               "MAN: \"ssdp:discover\"",
                               "",
                               ""};
    return lines.join("\r\n").toUtf8();
}

bool SsdpMessage::isByeBye() const {
    // Devices write this value in differing case.
    return headers_.value(QStringLiteral("NTS")).toLower() == QStringLiteral("ssdp:byebye");
}
