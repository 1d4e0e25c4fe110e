/*
 * Writes the record of a new source and shortens its address for display.
 */
#include "app/sources/cms/search_source.h"

#include <QUrl>

Json SearchSource::newRecord(const QString& name, const QString& url, bool usesProxy) {
    return {{"name", name}, {"url", url}, {"use_proxy", usesProxy}, {"enabled", true}, {"is_custom", true}};
}

QString SearchSource::subtitle() const {
    const QString host = QUrl(url()).host();
    // An address without a scheme has no host and is shown whole.
    return host.isEmpty() ? url() : host;
}
