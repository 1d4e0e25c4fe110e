/*
 * Talks SOAP to a television. castTo sets the video's address, orders it to play and then polls
 * the transport state until the device has played for long enough, the wait is over or a state
 * request fails. The commands pass through invoke, which looks up the control address in the
 * device's description and turns a status other than 200 into an exception. The free functions
 * build the XML that goes out and read the state that comes back, and they share nothing but the
 * constants here.
 */
#include "app/cast/dlna_cast_controller.h"

#include "platform/text/url_text.h"
#include "platform/text/xml_element.h"

namespace {

const QString avTransport = QStringLiteral("urn:schemas-upnp-org:service:AVTransport:1");

const QString envelopeStart =
    QStringLiteral("<?xml version=\"1.0\" encoding=\"utf-8\"?>\n"
                   "<s:Envelope xmlns:s=\"http://schemas.xmlsoap.org/soap/envelope/\" "
                   "s:encodingStyle=\"http://schemas.xmlsoap.org/soap/encoding/\">\n");

/// A command that needs nothing but the one player of the device.
QString shortBody(const QString& action, const QString& arguments = {}) {
    // The multi-argument arg fills the markers in one pass, so a percent sign inside the arguments
    // is not taken for a marker. The arguments go in unescaped and must already be XML, as the
    // Speed element for Play is.
    return envelopeStart +
           QStringLiteral("  <s:Body><u:%1 xmlns:u=\"%2\"><InstanceID>0</InstanceID>%3</u:%1></s:Body>\n"
                          "</s:Envelope>")
               .arg(action, avTransport, arguments);
}

/// In lower case, without a query that would hide the ending.
QString pathOf(const QString& url) {
    const QUrl parsed(url, QUrl::StrictMode);
    return (parsed.isValid() ? parsed.path() : url).toLower();
}

} // namespace

Task<DlnaCastResult> DlnaCastController::castTo(DlnaDevice device, QString url, QString title,
                                                milliseconds proof, milliseconds wait) {
    // Checked before the first command, so a blank address never reaches the device.
    if (url.trimmed().isEmpty())
        throw Failure(QStringLiteral("url: must not be empty"));
    // The address has to be set and accepted before Play. A failure of either command leaves
    // castTo as an exception, unlike one of the state requests below.
    const Task<QByteArray> setting =
        invoke(device, QStringLiteral("SetAVTransportURI"), buildSetAvTransportUriBody(url, title));
    co_await setting;
    const QString play = QStringLiteral("Play");
    const Task<QByteArray> playing =
        invoke(device, play, shortBody(play, QStringLiteral("<Speed>1</Speed>")));
    co_await playing;

    // The wait counts from the answer to Play, so slow commands do not eat into it.
    const milliseconds deadline = clock_.elapsed() + wait;
    DlnaCastResult result;
    // Start of the current unbroken run of PLAYING; empty while the device is in another state.
    std::optional<milliseconds> playingSince;
    while (clock_.elapsed() < deadline) {
        const QString ask = QStringLiteral("GetTransportInfo");
        const Task<QByteArray> asking = invoke(device, ask, shortBody(ask));
        try {
            const QByteArray reply = co_await asking;
            // A reply that cannot be read clears the state, which then counts as not playing.
            result.lastTransportState = parseTransportState(reply);
        } catch (const std::exception&) {
            // It has taken the video; what it does with it stays its secret.
            break;
        }
        // Another state in between starts the proof anew. With a proof of 2 s, PLAYING at 0 s,
        // STOPPED at 1 s and PLAYING at 1.5 s succeeds at 3.5 s at the earliest.
        if (result.lastTransportState != QStringLiteral("PLAYING"))
            playingSince.reset();
        else if (!playingSince)
            playingSince = clock_.elapsed();
        // A proof of zero, the default, is met by the first PLAYING.
        if (playingSince && clock_.elapsed() - *playingSince >= proof) {
            result.state = DlnaCastState::playing;
            break;
        }
        // The deadline is tested only between rounds, so a slow answer can carry the call beyond
        // the wait.
        co_await clock_.wait(500ms);
    }
    // After a timeout or a failed state request the result is still accepted, together with the
    // last state that was read, if there was one.
    co_return result;
}

Task<QByteArray> DlnaCastController::invoke(DlnaDevice device, QString action, QString body) {
    // Resolved for each command; it throws before anything is sent when the device names no usable
    // address.
    const QString controlUrl = resolveControlUrl(device.description);
    // The action stands in the SOAPAction header, in quotes, as well as in the body, and the two
    // must agree. The body is encoded as UTF-8 because the content type promises it.
    HttpRequest request{.method = "POST",
                        .url = controlUrl,
                        .headers = {{"SOAPAction", QStringLiteral("\"%1#%2\"").arg(avTransport, action)},
                                    {"Content-Type", "text/xml; charset=\"utf-8\""}},
                        .body = body.toUtf8(),
                        .idleTimeout = 15s,
                        .maxBytes = 1 << 20};
    const HttpReply reply = co_await http_.send(std::move(request));
    // Even another success code such as 204 counts as a refusal. The device's own text goes into
    // the failure.
    if (reply.status != 200)
        throw DlnaCommandFailed(action, reply.status, QString::fromUtf8(reply.body), controlUrl);
    co_return reply.body;
}

QString resolveControlUrl(const DlnaDeviceDescription& device) {
    QStringList declared;
    for (const auto& service : device.services) {
        const QString control = service.controlUrl.trimmed();
        // Services that are passed over are noted too, because the failure below lists what the
        // device declared.
        declared.append((service.serviceId.isEmpty() ? service.serviceType : service.serviceId) + '=' +
                        (control.isEmpty() ? QStringLiteral("(空)") : control));
        // Both fields are searched, since a device may fill in only one of them.
        const bool isTransport = (service.serviceId + ' ' + service.serviceType).contains("AVTransport");
        if (control.isEmpty() || !isTransport)
            continue;
        if (const QString address = resolveUrl(device.baseUrl, control); !address.isEmpty())
            return address;
    }
    throw Failure(
        QStringLiteral("DLNA 设备「%1」没有可用的 AVTransport 控制地址（设备声明的服务：%2）")
            .arg(device.friendlyName, declared.isEmpty() ? QStringLiteral("无") : declared.join("，")));
}

// The metadata is an XML document that travels as text inside another. The title and the address
// are therefore escaped once for the inner document, and the whole inner document is escaped again
// for the outer one. The parts are joined with plus, so percent signs in an address are not taken
// for markers.
QString buildSetAvTransportUriBody(const QString& url, const QString& title) {
    const QString shownTitle = title.trimmed().isEmpty() ? url : title.trimmed();
    const QString metadata =
        QStringLiteral("<DIDL-Lite xmlns=\"urn:schemas-upnp-org:metadata-1-0/DIDL-Lite/\" "
                       "xmlns:upnp=\"urn:schemas-upnp-org:metadata-1-0/upnp/\" "
                       "xmlns:dc=\"http://purl.org/dc/elements/1.1/\" "
                       "xmlns:dlna=\"urn:schemas-dlna-org:metadata-1-0/\">"
                       "<item id=\"0\" parentID=\"-1\" restricted=\"1\"><dc:title>") +
        escapeXml(shownTitle) +
        QStringLiteral("</dc:title><dc:creator>Kivora</dc:creator>"
                       "<upnp:class>object.item.videoItem</upnp:class><res protocolInfo=\"") +
        didlProtocolInfoFor(url) + QStringLiteral("\">") + escapeXml(url) +
        QStringLiteral("</res></item></DIDL-Lite>");
    return envelopeStart + QStringLiteral("  <s:Body>\n    <u:SetAVTransportURI xmlns:u=\"") + avTransport +
           QStringLiteral("\">\n      <InstanceID>0</InstanceID>\n      <CurrentURI>") + escapeXml(url) +
           QStringLiteral("</CurrentURI>\n      <CurrentURIMetaData>") + escapeXml(metadata) +
           QStringLiteral("</CurrentURIMetaData>\n    </u:SetAVTransportURI>\n  </s:Body>\n</s:Envelope>");
}

QString didlProtocolInfoFor(const QString& url) {
    static const std::pair<const char*, const char*> types[] = {{".m3u8", "application/vnd.apple.mpegurl"},
                                                                {".mp4", "video/mp4"},
                                                                {".m4v", "video/mp4"},
                                                                {".webm", "video/webm"},
                                                                {".mkv", "video/x-matroska"}};
    const QString path = pathOf(url);
    for (const auto& [ending, type] : types)
        if (path.endsWith(QLatin1String(ending)))
            return QStringLiteral("http-get:*:%1:*").arg(QLatin1String(type));
    // An unknown ending leaves the type open instead of claiming a wrong one.
    return QStringLiteral("http-get:*:*:*");
}

QString escapeXml(QString text) {
    // The ampersand must go first, or the ampersands of the other escapes would be escaped again.
    return text.replace('&', "&amp;")
        .replace('<', "&lt;")
        .replace('>', "&gt;")
        .replace('"', "&quot;")
        .replace('\'', "&apos;");
}

std::optional<QString> parseTransportState(const QByteArray& reply) {
    try {
        const XmlElement root = XmlElement::parse(reply);
        const auto states = root.all("CurrentTransportState");
        // Trimmed and in upper case, so that " playing" still equals the PLAYING that castTo
        // compares with.
        if (!states.empty())
            return states.front()->allText().trimmed().toUpper();
    } catch (const Failure&) {
        // A reply that cannot be read tells nothing.
    }
    return {};
}

TextPair castCompatibilityHint(const QString& url, bool hasRequestHeaders) {
    const QString path = pathOf(url);
    // The ending goes before the headers: an address with both troubles gets this reason alone.
    if (path.endsWith(".m4s") || path.endsWith(".m4a"))
        return {"这是音视频分离流，电视通常无法直接播放",
                "its sound is a stream of its own, which televisions rarely play"};
    if (hasRequestHeaders)
        return {"该地址需要 Cookie/Referer 等请求头，电视端无法携带 App 的请求头",
                "its address needs request headers, which a television cannot send"};
    return {};
}
