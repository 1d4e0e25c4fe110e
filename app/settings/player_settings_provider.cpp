/*
 * Keeps the player's settings, puts unknown stored values right, and stores the comment server in
 * two places: its address in the preferences, its token among the secrets. Most settings are there
 * once the constructor is done, but the server follows when the secrets are ready. Until then
 * danmakuServer() gives the default; load() replaces it and emits changed. setDanmakuServer()
 * waits for that load before it writes.
 */
#include "app/settings/player_settings_provider.h"

#include "app/core/outside_addresses.h"

namespace {

const QString serverKey = QStringLiteral("danmu_api_base_url");
const QString tokenKey = QStringLiteral("danmu_api_token");

// The first entry is also the fallback for a stored layout that is not in the list, so the order
// matters.
const QStringList channelLayouts{"auto-safe", "stereo", "5.1", "7.1"};

} // namespace

DanmakuServerConfig DanmakuServerConfig::byDefault() {
    return {OutsideAddresses::danmakuServer, OutsideAddresses::danmakuToken};
}

// load() starts here and reads danmakuServer_, so loaded_ has to be declared after that member and
// both references.
PlayerSettingsProvider::PlayerSettingsProvider(Preferences& preferences, Secrets& secrets)
    : preferences_(preferences)
    , secrets_(secrets)
    , loaded_(load()) {
    // Numbers that only another version knows.
    if (playerCore() != PlayerCore::mediaKit && playerCore() != PlayerCore::videoPlayer)
        playerCore_.value = PlayerCore::fvp;
    // Corrects the value in memory and leaves the preferences alone. Any number but 0 counts as
    // landscapeLeft, so a stored 7 does too.
    if (landscapeOrientation() != LandscapeOrientation::landscapeRight)
        landscapeOrientation_.value = LandscapeOrientation::landscapeLeft;
    if (!channelLayouts.contains(audioOutputChannels()))
        audioOutputChannels_.value = channelLayouts.first();
    // Left by versions that kept a list of comment servers.
    preferences.remove("custom_danmu_sources");
    preferences.remove("current_danmu_source");
}

Task<> PlayerSettingsProvider::load() {
    co_await secrets_.ready();
    // Address and token fall back separately: a stored address without a stored token goes with
    // the default token.
    danmakuServer_ = {preferences_.text(serverKey).value_or(danmakuServer_.baseUrl),
                      secrets_.text(tokenKey).value_or(danmakuServer_.token)};
    emit changed();
}

Task<> PlayerSettingsProvider::setDanmakuServer(DanmakuServerConfig server) {
    // Without this wait a load that ends later would put the stored server over the new one.
    co_await loaded_;
    if (server == danmakuServer_)
        co_return;
    // A part that equals the default is removed instead of stored, so it follows the default
    // should that ever change.
    const DanmakuServerConfig byDefault = DanmakuServerConfig::byDefault();
    if (server.baseUrl == byDefault.baseUrl)
        preferences_.remove(serverKey);
    else
        preferences_.set(serverKey, server.baseUrl);
    if (server.token == byDefault.token)
        secrets_.remove(tokenKey);
    else
        secrets_.set(tokenKey, server.token);
    danmakuServer_ = std::move(server);
    emit changed();
}

QString PlayerSettingsProvider::playerCoreText() const {
    switch (playerCore()) {
    case PlayerCore::mediaKit:
        return QStringLiteral("MPV内核");
    case PlayerCore::videoPlayer:
        return QStringLiteral("原生内核");
    case PlayerCore::fvp:
        break;
    }
    return QStringLiteral("MDK内核");
}

// An unknown layout is ignored here and the current one stays, whereas the constructor replaces it
// with the first.
void PlayerSettingsProvider::setAudioOutputChannels(const QString& channels) {
    if (channels == audioOutputChannels() || !channelLayouts.contains(channels))
        return;
    audioOutputChannels_.value = channels;
    preferences_.set(audioOutputChannels_.key, channels);
    emit changed();
}

QString PlayerSettingsProvider::activeDecoder() const {
    // The chosen decoder may itself be "no", so isHardwareDecodingActive() can be false with
    // acceleration on.
    return useHardwareAcceleration() ? hardwareDecoder() : QStringLiteral("no");
}

// With the defaults this gives "0|true|auto-safe|false|true|false|false|true|auto-safe|false". It
// holds the chosen decoder, not the active one, so another choice changes the text even while
// acceleration is off. A setting that needs a new player to take effect has to be added here.
QString PlayerSettingsProvider::playerSignature() const {
    const auto truth = [](bool value) { return value ? QStringLiteral("true") : QStringLiteral("false"); };
    return QStringList{QString::number(int(playerCore())),
                       truth(useHardwareAcceleration()),
                       hardwareDecoder(),
                       truth(lowMemoryMode()),
                       truth(enableLibass()),
                       truth(enableAdBlockerFix()),
                       truth(backgroundPlayback()),
                       truth(androidEnableOpenSLES()),
                       audioOutputChannels(),
                       truth(enablePrecache())}
        .join('|');
}
