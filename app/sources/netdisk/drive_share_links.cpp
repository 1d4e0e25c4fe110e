#include "app/sources/netdisk/drive_share_links.h"

#include "platform/text/regex_text.h"
#include "platform/text/url_text.h"

#include <QStringDecoder>
#include <QUrl>
#include <QUrlQuery>

namespace {

const QStringList pan123Domains{"123pan.com", "123pan.cn",  "123684.com", "123685.com",
                                "123865.com", "123912.com", "123592.com"};

/// Some chats send links percent-encoded. A text that is no such thing stays as it is.
QString decodeShareLinkText(const QString& text) {
    static const QRegularExpression broken("%(?![0-9a-fA-F]{2})");
    if (broken.match(text).hasMatch())
        return text;
    QStringDecoder decoder(QStringDecoder::Utf8);
    const QString decoded = decoder(QByteArray::fromPercentEncoding(text.toUtf8()));
    return decoder.hasError() ? text : decoded;
}

QString stripTrailingLinkPunctuation(const QString& text) {
    static const auto end = browserRegex("[\\s.,，。;；:：!?！？)\\]}》」』>、]+$");
    return text.trimmed().remove(end);
}

QString extractSharePasscode(const QString& text) {
    static const auto labelled =
        browserRegex("(?:提取码|提取碼|密码|密碼|password|pwd)\\s*[:：=]?\\s*([a-zA-Z0-9]{4})", "i");
    static const auto bare = browserRegex("(?:^|[\\s,;；，])([a-zA-Z0-9]{4})(?=$|[\\s,;；，])");
    const QString found = labelled.match(text).captured(1);
    return found.isEmpty() ? bare.match(text).captured(1) : found;
}

bool isPan123Host(const QString& host) {
    return std::ranges::any_of(pan123Domains,
                               [&host](const QString& domain) { return hostMatchesDomain(host, domain); });
}

/// The key of the share that the address names; empty when it names none.
QString pan123KeyIn(const QUrl& url) {
    static const QRegularExpression key("^[a-zA-Z0-9-]+\\z");
    const QStringList segments = url.path().split('/', Qt::SkipEmptyParts);
    const bool isShare = (url.scheme() == "http" || url.scheme() == "https") && url.userInfo().isEmpty() &&
                         (url.port(80) == 80 || url.port() == 443) && isPan123Host(url.host().toLower()) &&
                         segments.size() == 2 && QStringList{"s", "123pan"}.contains(segments[0].toLower());
    return isShare && key.match(segments[1]).hasMatch() ? segments[1] : QString();
}

/// The web addresses in the text, each also as it reads decoded.
QStringList addressesIn(const QString& text) {
    static const auto address = browserRegex("https?://[^\\s<>\"“”（）()，。；：！？、【】《》]+", "i");
    QStringList found;
    for (auto matches = address.globalMatch(text); matches.hasNext();)
        found.append(stripTrailingLinkPunctuation(matches.next().captured()));
    for (const QString& raw : QStringList(found))
        if (const QString decoded = decodeShareLinkText(raw); decoded != raw)
            found.append(stripTrailingLinkPunctuation(decoded));
    return found;
}

template <class Parse> bool isParsed(Parse parse, const QString& text) {
    try {
        parse(text, {});
        return true;
    } catch (const Failure&) {
        return false;
    }
}

/// What the first of the patterns that matches has caught.
QString firstCapture(std::initializer_list<std::pair<const QRegularExpression*, const QString*>> searches) {
    for (const auto& [pattern, text] : searches)
        if (const QString found = pattern->match(*text).captured(1); !found.isEmpty())
            return found;
    return {};
}

} // namespace

Pan115ShareRef parsePan115ShareLink(const QString& text, const QString& passcode) {
    static const auto tail = browserRegex("[#.,，/\\s]+$");
    static const auto link = browserRegex("https://(?:115|anxia|115cdn)\\.com/s/([a-z0-9]+)"
                                          "(?:\\?password=([^&#\\s]+))?",
                                          "i");
    const auto match = link.match(decodeShareLinkText(text.trimmed()).remove(tail));
    if (!match.hasMatch())
        throw Failure(QStringLiteral("无法解析115分享链接"));
    const QString given = passcode.trimmed();
    return {match.captured(1), given.isEmpty() ? match.captured(2) : given};
}

TianyiShareRef parseTianyiShareLink(const QString& text, const QString& passcode) {
    static const auto web = browserRegex("https://cloud\\.189\\.cn/web/share\\?code=([a-z0-9]+)", "i");
    static const auto brief = browserRegex("https://cloud\\.189\\.cn/t/([a-z0-9]+)", "i");
    static const auto mobile = browserRegex("https://h5\\.cloud\\.189\\.cn/share\\.html#/t/([a-z0-9]+)", "i");
    static const auto parameter = browserRegex("[?&]pwd=([a-z0-9]+)", "i");
    static const auto bracketed = browserRegex("[（(]\\s*访问码[：:]\\s*([A-Za-z0-9]+)\\s*[）)]");
    static const auto trailing = browserRegex("\\s+访问码[：:]\\s*([A-Za-z0-9]+)");
    const QString plain = text.trimmed();
    const QString decoded = decodeShareLinkText(plain);
    const QString code = firstCapture({{&web, &decoded}, {&brief, &decoded}, {&mobile, &decoded}});
    if (code.isEmpty())
        throw Failure(QStringLiteral("无法解析天翼云盘分享链接"));
    const QString given = passcode.trimmed();
    return {code, given.isEmpty()
                      ? firstCapture({{&parameter, &decoded}, {&bracketed, &plain}, {&trailing, &plain}})
                      : given};
}

Pan123ShareRef parsePan123ShareLink(const QString& text, const QString& passcode) {
    const QString plain = text.trimmed();
    QString code = passcode.trimmed();
    if (code.isEmpty())
        code = extractSharePasscode(plain);
    for (const QString& address : addressesIn(plain)) {
        const QUrl url(address);
        const QString key = pan123KeyIn(url);
        if (key.isEmpty())
            continue;
        for (const char* name : {"pwd", "password"})
            if (code.isEmpty())
                code = QUrlQuery(url).queryItemValue(name, QUrl::FullyDecoded).trimmed();
        return {key, code};
    }
    throw Failure(QStringLiteral("无法解析123网盘分享链接"));
}

bool isPan115ShareLink(const QString& text) { return isParsed(parsePan115ShareLink, text); }
bool isTianyiShareLink(const QString& text) { return isParsed(parseTianyiShareLink, text); }
bool isPan123ShareLink(const QString& text) { return isParsed(parsePan123ShareLink, text); }
