#include "app/sources/quark/pieces/quark_media.h"

#include "app/sources/quark/quark_drive_client.h"

QVariantMap QuarkMedia::headersFor(const QString& url) const {
    QVariantMap headers;
    if (url.isEmpty())
        return headers;
    for (const auto& [name, value] : AppContext::of(this).get<QuarkDriveClient>().mediaHeaders(url))
        headers.insert(name, value);
    return headers;
}
