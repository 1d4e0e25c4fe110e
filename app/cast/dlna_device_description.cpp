/*
 * Fetches a device's description and reduces it to a base address, a name and a list of services.
 * parse picks one device out of the document and takes the base from URLBase or, without one, from
 * the folder the document came from. fetch calls parse and answers with none where parse would
 * throw.
 */
#include "app/cast/dlna_device_description.h"

#include "platform/text/url_text.h"
#include "platform/text/xml_element.h"

namespace {

constexpr qint64 largestDescription = 1 << 20;

QList<DlnaDeviceDescription::Service> servicesOf(const XmlElement& device) {
    QList<DlnaDeviceDescription::Service> services;
    // Looks at direct children only, so the services of a nested device are not credited to the
    // box around it.
    for (const XmlElement& list : device.children)
        if (list.name == QStringLiteral("serviceList"))
            for (const XmlElement& service : list.children)
                if (service.name == QStringLiteral("service"))
                    services.append({service.textOf("serviceType"), service.textOf("serviceId"),
                                     service.textOf("controlURL")});
    return services;
}

/// The one that shows films, if there is one: a box may hold several devices.
const XmlElement& chooseDevice(const std::vector<const XmlElement*>& devices) {
    // A MediaRenderer wins over a device that merely offers AVTransport, even if it comes later in
    // the document. Without either, the first device is taken.
    for (const XmlElement* device : devices)
        if (device->textOf("deviceType").contains(QStringLiteral("MediaRenderer")))
            return *device;
    for (const XmlElement* device : devices)
        for (const auto& service : servicesOf(*device))
            if ((service.serviceType + ' ' + service.serviceId).contains(QStringLiteral("AVTransport")))
                return *device;
    // Must stand before front(), which is undefined on an empty list.
    if (devices.empty())
        throw Failure(QStringLiteral("no device in description"));
    return *devices.front();
}

/// The address without what stands behind the last slash of its path.
QString folderOf(const QString& location) {
    const QString path = QUrl(location).path(QUrl::FullyEncoded);
    const qsizetype end = path.lastIndexOf('/') + 1;
    return urlOrigin(location) + (path == QStringLiteral("/") ? QString() : path.left(end));
}

} // namespace

DlnaDeviceDescription DlnaDeviceDescription::parse(const QByteArray& xml, const QString& location) {
    // The root may itself be what is looked for.
    XmlElement document;
    document.children.push_back(XmlElement::parse(xml));
    const XmlElement& device = chooseDevice(document.all("device"));
    const auto bases = document.all("URLBase");
    // A blank URLBase counts as none.
    const QString base = bases.empty() ? QString() : bases.front()->allText().trimmed();
    return {base.isEmpty() ? folderOf(location) : base, device.textOf("friendlyName"), servicesOf(device)};
}

Task<std::optional<DlnaDeviceDescription>> DlnaDeviceDescription::fetch(HttpClient& http, QString location) {
    // Only a broken connection earns the second attempt. A bad status or an unreadable document
    // ends it at once.
    for (int attempt = 0; attempt < 2; ++attempt)
        try {
            // Built anew for each attempt, because send takes it by move.
            HttpRequest request{.url = location,
                                .headers = {{"Connection", "close"}},
                                .timeout = 15s,
                                .maxBytes = largestDescription};
            const HttpReply reply = co_await http.send(std::move(request));
            if (reply.status != 200)
                co_return std::nullopt;
            co_return parse(reply.body, location);
        } catch (const HttpConnectionError&) {
            // Some televisions close the connection now and then before they answer.
        } catch (const std::exception&) {
            co_return std::nullopt;
        }
    co_return std::nullopt;
}
