#include "app/player/page/source_decisions.h"

#include "platform/text/local_path.h"

#include <QRegularExpression>
#include <QUrl>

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

SourceRequest applyAddressCredentials(SourceRequest request) {
    // Read as text: QUrl would rewrite the rest of the address as well.
    static const QRegularExpression withUser(QStringLiteral("^(https?://)([^/?#]*)@(.*)$"),
                                             QRegularExpression::CaseInsensitiveOption |
                                                 QRegularExpression::DotMatchesEverythingOption);
    const auto match = withUser.match(request.url);
    if (!match.hasMatch())
        return request;
    request.url = match.captured(1) + match.captured(3);
    const QByteArray user = QByteArray::fromPercentEncoding(match.captured(2).toUtf8());
    if (user.isEmpty())
        return request;
    request.headers.removeIf([](auto header) {
        return header.key().compare(QLatin1String("authorization"), Qt::CaseInsensitive) == 0;
    });
    request.headers.insert(QStringLiteral("Authorization"), "Basic " + user.toBase64());
    return request;
}

QString firstPlayListUrl(const QString& text) {
    const QString line = text.trimmed().section(QStringLiteral("$$$"), -1);
    const QString episode = line.section('#', 0, 0).trimmed();
    const qsizetype dollar = episode.indexOf('$');
    return dollar < 0 ? episode : episode.mid(dollar + 1).trimmed();
}

bool isPlayListLocal(const QString& text) { return isLocalFilePath(firstPlayListUrl(text)); }
