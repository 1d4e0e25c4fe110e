#include "platform/text/url_text.h"

#include "platform/async/failure.h"

#include <QHostAddress>
#include <QNetworkInterface>
#include <QRegularExpression>
#include <QUrl>

#include <curl/curl.h>

namespace {

/// An address read by the very parser that later connects to it: none can show one host here and reach
/// another there.
class ParsedUrl {
public:
    explicit ParsedUrl(const QString& url) { open(url); }
    ~ParsedUrl() { curl_url_cleanup(handle_); }
    Q_DISABLE_COPY_MOVE(ParsedUrl)

    /// Takes another address, which may be relative to the one before.
    void open(const QString& url) {
        const auto flags = CURLU_URLENCODE | CURLU_ALLOW_SPACE;
        const bool read = curl_url_set(handle_, CURLUPART_URL, url.toUtf8(), flags) == CURLUE_OK;
        const QString scheme = part(CURLUPART_SCHEME);
        isWeb_ = read && (scheme == "http" || scheme == "https");
    }
    bool isWeb() const { return isWeb_; }

    QString part(CURLUPart part) const {
        char* text = nullptr;
        curl_url_get(handle_, part, &text, part == CURLUPART_PORT ? CURLU_DEFAULT_PORT : 0);
        const QString result = QString::fromUtf8(text);
        curl_free(text);
        return result;
    }

private:
    CURLU* handle_ = curl_url();
    bool isWeb_ = false;
};

} // namespace

QString urlOrigin(const QString& url) {
    const ParsedUrl parsed(url);
    if (!parsed.isWeb())
        return {};
    return parsed.part(CURLUPART_SCHEME) + "://" + parsed.part(CURLUPART_HOST).toLower() + ':' +
           parsed.part(CURLUPART_PORT);
}

QString urlHost(const QString& url) {
    const ParsedUrl parsed(url);
    const QString host = parsed.isWeb() ? parsed.part(CURLUPART_HOST).toLower() : QString();
    return host.startsWith('[') ? host.mid(1, host.size() - 2) : host;
}

bool isLoopbackHost(const QString& host) { return host == "localhost" || QHostAddress(host).isLoopback(); }

bool isOwnAddress(const QHostAddress& address) { return QNetworkInterface::allAddresses().contains(address); }

bool hostMatchesDomain(const QString& host, const QString& domain) {
    return host == domain || host.endsWith('.' + domain);
}

QString resolveUrl(const QString& base, const QString& link) {
    ParsedUrl parsed(base);
    parsed.open(link);
    return parsed.isWeb() ? parsed.part(CURLUPART_URL) : QString();
}

bool isSameOrigin(const QString& url, const QString& other) {
    const QString origin = urlOrigin(url);
    return !origin.isEmpty() && origin == urlOrigin(other);
}

QString pathSegment(const QString& text) {
    if (text.isEmpty() || text == "." || text == "..")
        throw Failure(QStringLiteral("地址无效"));
    return queryComponent(text);
}

QString queryComponent(const QString& text) { return QString::fromLatin1(QUrl::toPercentEncoding(text)); }

QString formValue(const QString& text) {
    return QString::fromLatin1(QUrl::toPercentEncoding(text, " *", "~")).replace(' ', '+');
}

QString redactTokens(const QString& text) {
    static const QRegularExpression token("([?&]token=)[^&#\\s\"']+");
    return QString(text).replace(token, "\\1***");
}

QString redactAddress(const QString& text) {
    static const QRegularExpression user("([a-z][a-z0-9+.-]*://)[^/?#\\s\"']*@",
                                         QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression secret(
        "([?&;#][^=&#\\s]*(?:key(?!word)|token|sig|secret|pass|pwd|auth|credential)[^=&#\\s]*=)[^&#\\s\"']+",
        QRegularExpression::CaseInsensitiveOption);
    return QString(text).replace(user, "\\1***@").replace(secret, "\\1***");
}
