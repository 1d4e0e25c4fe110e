#pragma once

#include "platform/text/json.h"

#include <QQmlEngine>

/// One file of a drive's share that can be played. Favourites and the history keep it by these names.
class ShareFileEntry {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString fileName MEMBER fileName CONSTANT)
    Q_PROPERTY(QString sizeLabel READ sizeLabel CONSTANT)

public:
    /// What it was kept as in a record of the library.
    static ShareFileEntry fromRecord(const Json& record);
    void writeTo(Json& record) const;
    /// "1.5KB", "734MB"; empty while the size is not known.
    QString sizeLabel() const;

    /// Names the share. That of 115 is the code of its link.
    QString shareKey;
    QString fileId;
    QString fileName;
    /// Only drive 123 has these two.
    QString s3KeyFlag;
    qint64 size = 0;
    QString etag;
    /// The pass code of a share of 115.
    QString receiveCode;

    bool operator==(const ShareFileEntry&) const = default;
};

struct DriveShareListing {
    QString title;
    std::vector<ShareFileEntry> files;
};

/// One of the qualities that a drive offers.
class NetdiskPlayVariant {
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString label MEMBER label CONSTANT)
    Q_PROPERTY(QString url MEMBER url CONSTANT)

public:
    QString label;
    QString url;
    /// In pixels; 0 when the drive does not say.
    int height = 0;
    QVariantMap headers;

    bool operator==(const NetdiskPlayVariant&) const = default;
};

/// What a player opens for a file.
class NetdiskPlaySource {
    Q_GADGET
    QML_ANONYMOUS

public:
    /// Null when none of them is playing.
    const NetdiskPlayVariant* playingVariant() const;
    void play(const NetdiskPlayVariant& variant);

    QString url;
    std::vector<NetdiskPlayVariant> variants;
    QVariantMap headers;
    /// The "netdisk" address that the service found it by; empty when the client found it by itself.
    QString source;

    bool operator==(const NetdiskPlaySource&) const = default;
};

/// In the order in which people count; those of one name as they are.
void sortByName(std::vector<ShareFileEntry>& files);

/// ".mkv" of "Film.MKV", in lower case; empty when there is none.
QString fileExtension(const QString& name);
QString withoutExtension(const QString& name);
/// By its extension, as the drives 123 and Tianyi see it.
bool isVideoName(const QString& name);
