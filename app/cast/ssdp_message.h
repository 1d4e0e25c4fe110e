#pragma once

#include <QHash>
#include <QString>

#include <optional>

/// A datagram by which devices of the local network announce themselves and answer searches: the names of its
/// headers in upper case, with their values.
class SsdpMessage {
public:
    /// None for anything else that arrives on that port.
    static std::optional<SsdpMessage> parse(const QString& text);
    /// A search for one kind of device or service. They answer within so many seconds.
    static QByteArray search(const QString& target, int seconds);

    /// Where the device describes itself; empty when the message does not say.
    QString location() const { return headers_.value(QStringLiteral("LOCATION")); }
    bool isByeBye() const;

private:
    QHash<QString, QString> headers_;
};
