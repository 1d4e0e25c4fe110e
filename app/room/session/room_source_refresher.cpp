#include "app/room/session/room_source_refresher.h"

#include "app/room/record/room_playlist.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

namespace {

using Kind = RoomSourceKind;

struct KindTexts {
    Kind kind;
    const char* broadcast;
    const char* label;
    const char* renewing;
};
constexpr KindTexts kinds[] = {{Kind::quark, "quark_refresh", "夸克", "夸克直链不可用，正在强制刷新"},
                               {Kind::netdisk, "netdisk_refresh", "网盘", "网盘直链不可用，正在强制刷新"},
                               {Kind::bilibili, "bilibili_refresh", "B站", "B站直链不可用，正在强制刷新"}};

bool isStartFailure(const QString& text) {
    return text.contains(QStringLiteral("视频初始化失败")) ||
           (text.contains(QStringLiteral("播放第")) && text.contains(QStringLiteral("失败")));
}

} // namespace

RoomSourceKind sourceKindOf(const Json& room) {
    const QString tag = textAt(room, "tag").toLower();
    const Json& baseUrl = valueAt(room, "base_url");
    const QString sources = baseUrl.is_string() ? baseUrl.get<QString>() : jsonText(baseUrl);
    if (tag == QLatin1String("quark") || sources.contains(QLatin1String("quark://")))
        return Kind::quark;
    if (tag == QLatin1String("pan123") || sources.contains(QLatin1String("netdisk://")))
        return Kind::netdisk;
    if (tag == QLatin1String("bilibili") || sources.contains(QLatin1String("bilibili://")))
        return Kind::bilibili;
    return Kind::none;
}

RoomSourceRefresher::RoomSourceRefresher(Clock& clock, RoomState& state, RoomPlayer& player,
                                         RoomQualityController& quality, const RoomSourceRenewals& renewals)
    : state_(state)
    , player_(player)
    , quality_(quality)
    , renewals_(renewals)
    , retryInPlace_(clock,
                    [this] { player_.rebuildPlayer({.reason = QStringLiteral("bilibili_soft_retry")}); }) {
    connect(&player_, &RoomPlayer::told, this, &RoomSourceRefresher::onPlayerEvent);
}

Json RoomSourceRefresher::currentResourceSignature() const {
    const Json episode = state_.episode();
    Json headers = Json::object();
    const auto parsed = parseHeadersJson(valueAt(state_.room, "headers"));
    for (auto header = parsed.begin(); header != parsed.end(); ++header)
        headers[header.key().toStdString()] = header.value();
    return Json::array({state_.episodeIndex(), valueAt(episode, "url"), valueAt(episode, "audio_url"),
                        valueAt(episode, "audioUrl"), headers,
                        decodeSubtitlesValue(valueAt(state_.room, "subtitles"))});
}

bool RoomSourceRefresher::onRefreshBroadcast(const Json& message) {
    const QString source = textAt(message, "source");
    const Kind kind = sourceKindOf(state_.room);
    const auto* texts = std::find_if(std::begin(kinds), std::end(kinds), [&](const KindTexts& one) {
        return one.kind == kind && source == QLatin1String(one.broadcast);
    });
    if (texts == std::end(kinds))
        return false;
    const Json before = currentResourceSignature();
    state_.takeVideo(message);
    const QString label = QString::fromUtf8(texts->label);
    if (currentResourceSignature() == before) {
        logLine(label + QStringLiteral("续期广播未改变当前集播放资源，仅更新房间数据"));
        return true;
    }
    hasRenewed_ = false;
    hasRetriedInPlace_ = false;
    logLine(QStringLiteral("收到%1刷新广播，当前集播放资源已变化，页内重建播放器").arg(label));
    player_.rebuildPlayer({.reason = source + QStringLiteral("_broadcast"), .skipsDuplicate = true});
    return true;
}

void RoomSourceRefresher::onPlayerEvent(const QString& text) {
    logLine(QStringLiteral("播放器事件: ") + redactAddress(text));
    if (!isStartFailure(text))
        return;
    if (quality_.usesOwnQuality()) {
        quality_.applyOwnQualityOnce();
        return;
    }
    const Kind kind = sourceKindOf(state_.room);
    if (kind == Kind::bilibili && !std::exchange(hasRetriedInPlace_, true)) {
        logLine(QStringLiteral("[B站解析] 播放失败，先原地重试一次播放器初始化，暂不判定为直链失效"));
        retryInPlace_.once(800ms);
        return;
    }
    if (kind != Kind::none && renewals_.find(kind) && !std::exchange(hasRenewed_, true))
        renew(kind);
}

Task<> RoomSourceRefresher::renew(Kind kind) {
    const auto* texts = std::find_if(std::begin(kinds), std::end(kinds),
                                     [&](const KindTexts& one) { return one.kind == kind; });
    state_.showRoomNotice(QString::fromUtf8(texts->renewing), QStringLiteral("refresh"));
    try {
        const RoomSourceRenewals::Renew ask = renewals_.find(kind);
        co_await ask(state_.code(), state_.episodeIndex());
    } catch (const Failure& error) {
        logLine(QStringLiteral("刷新直链失败: ") + error.message());
    }
}
