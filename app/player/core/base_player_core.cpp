/*
 * Gives the optional commands of a player a common default: a task that fails with a message for
 * the user. A core overrides those it can carry out.
 */
#include "app/player/core/base_player_core.h"

namespace {

Failure notSupported() { return Failure(QStringLiteral("当前播放器内核不支持此功能")); }

} // namespace

Task<> BasePlayerCore::selectAudioTrack(QString) {
    throw notSupported();
    // Never reached, but it makes this a coroutine, so the failure lands in the task.
    co_return;
}

Task<> BasePlayerCore::selectSubtitleTrack(QString) {
    throw notSupported();
    co_return;
}

Task<> BasePlayerCore::addSubtitle(QString, QString, QString) {
    throw notSupported();
    co_return;
}

Task<> BasePlayerCore::setDecoder(QString) {
    throw notSupported();
    co_return;
}

Task<QByteArray> BasePlayerCore::takeScreenshot() {
    throw notSupported();
    co_return {};
}

Task<> BasePlayerCore::setShaders(QStringList) {
    throw notSupported();
    co_return;
}
