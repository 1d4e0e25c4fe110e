#pragma once

#include <QDateTime>

/// Addresses that a media server's pictures and films lie at. All but those of persons and logos carry the
/// key that opens them: players and rooms need it, logs and stored records must not have it.
struct EmbyAddresses {
    QString server;
    QString accessToken;

    /// `type` is "Primary", "Backdrop" or "Logo"; without a width the picture keeps its shape.
    QString itemImage(const QString& itemId, const char* type, int maxHeight, int maxWidth = 0,
                      const QString& tag = {}) const;
    QString poster(const QString& itemId) const { return itemImage(itemId, "Primary", 600, 400); }
    QString backdrop(const QString& itemId) const { return itemImage(itemId, "Backdrop", 720, 1280); }
    QString portrait(const QString& personId) const;
    QString serverLogo() const;

    QString originalFile(const QString& itemId, const QString& mediaSourceId, const QDateTime& now) const;
    /// The same film where a server does not have it under the address above.
    QString staticStream(const QString& itemId, const QString& mediaSourceId, const QString& container) const;
    QString subtitle(const QString& itemId, const QString& mediaSourceId, qint64 index,
                     const QString& format) const;
};

QString brandingLogoUrl(const QString& server);
/// The same address for those who may know it but not the key: stored records, covers of rooms.
QString withoutAccessKey(const QString& address);
/// As a person types or pastes it: spaces around it, no scheme, a slash or the server's web page at the end.
QString serverAddress(const QString& typed);
