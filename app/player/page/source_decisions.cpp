#include "app/player/page/source_decisions.h"

#include "app/player/page/player_parameters.h"
#include "platform/http/browser_name.h"
#include "platform/text/local_path.h"

#include <QRegularExpression>
#include <QUrl>

namespace {

constexpr char episodeUserAgent[] =
    "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like "
    "Gecko) Chrome/134.0.0.0 Safari/537.36";

QMap<QString, QString> requestHeaders(const PlayerParameters& host, const char* userAgent) {
    QMap<QString, QString> headers;
    for (auto header = host.requestHeaders.begin(); header != host.requestHeaders.end(); ++header)
        headers.insert(header.key(), header.value().toString());
    if (headers.isEmpty())
        headers.insert(QStringLiteral("User-Agent"), userAgent);
    return headers;
}

} // namespace

CoreChoice choosePlayerCore(PlayerCore wanted, bool isLocal, bool hasSeparateAudio) {
    if (wanted != PlayerCore::mediaKit && isLocal)
        return {PlayerCore::mediaKit, QStringLiteral("检测到离线已下载资源，已自动切换为 MPV 内核")};
    if (wanted != PlayerCore::mediaKit && hasSeparateAudio)
        return {PlayerCore::mediaKit, QStringLiteral("检测到独立音轨，已自动切换为 MPV 内核")};
    return {wanted, {}};
}

std::optional<milliseconds> startOfSource(milliseconds saved, int skipIntroSeconds) {
    const milliseconds start = std::max(saved, milliseconds(std::chrono::seconds(skipIntroSeconds)));
    return start > 0ms ? std::optional(start) : std::nullopt;
}

MediaSource applyAddressCredentials(MediaSource source) {
    // Read as text: QUrl would rewrite the rest of the address as well.
    static const QRegularExpression withUser(QStringLiteral("^(https?://)([^/?#]*)@(.*)$"),
                                             QRegularExpression::CaseInsensitiveOption |
                                                 QRegularExpression::DotMatchesEverythingOption);
    const auto match = withUser.match(source.url);
    if (!match.hasMatch())
        return source;
    source.url = match.captured(1) + match.captured(3);
    const QString user = match.captured(2);
    if (user.isEmpty())
        return source;
    const auto decoded = [](const QString& text) {
        return QString::fromUtf8(QByteArray::fromPercentEncoding(text.toUtf8()));
    };
    source.signIn = {decoded(user.section(':', 0, 0)), decoded(user.section(':', 1))};
    source.headers.removeIf([](auto header) {
        return header.key().compare(QLatin1String("authorization"), Qt::CaseInsensitive) == 0;
    });
    return source;
}

MediaSource singleSource(const PlayerParameters& host, int skipIntroSeconds) {
    return applyAddressCredentials(
        {.url = host.videoUrl,
         .headers = requestHeaders(host, browserUserAgent),
         .audioUrl = host.audioUrl,
         .start = startOfSource(milliseconds(qint64(host.startPosition)), skipIntroSeconds),
         .autoPlay = host.autoPlay,
         .isBroadcast = host.isBroadcast});
}

MediaSource episodeSource(const PlayerParameters& host, const QVariantMap& episode, int index,
                          int skipIntroSeconds) {
    const QString audioUrl = episode.value(QStringLiteral("audioUrl")).toString();
    const auto saved =
        index == host.startPositionEpisodeIndex ? milliseconds(qint64(host.startPosition)) : 0ms;
    return applyAddressCredentials(
        {.url = episode.value(QStringLiteral("url")).toString(),
         .headers = requestHeaders(host, episodeUserAgent),
         .audioUrl = audioUrl.isEmpty() ? episode.value(QStringLiteral("audio_url")).toString() : audioUrl,
         .start = startOfSource(saved, skipIntroSeconds),
         .autoPlay = host.autoPlay,
         .isBroadcast = host.isBroadcast});
}

QString firstPlayListUrl(const QString& text) {
    const QString line = text.trimmed().section(QStringLiteral("$$$"), -1);
    const QString episode = line.section('#', 0, 0).trimmed();
    const qsizetype dollar = episode.indexOf('$');
    return dollar < 0 ? episode : episode.mid(dollar + 1).trimmed();
}

bool isPlayListLocal(const QString& text) { return isLocalFilePath(firstPlayListUrl(text)); }
