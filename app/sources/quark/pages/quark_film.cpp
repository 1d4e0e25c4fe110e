#include "app/sources/quark/pages/quark_film.h"

#include "app/core/notices.h"
#include "platform/text/log.h"

QuarkFilm::QuarkFilm(const Screen& page, QObject* parent)
    : ContinuedFilm(page, parent) {
    connect(this, &ContinuedFilm::addressEnded, this, &QuarkFilm::renewAddress);
}

Task<> QuarkFilm::load(QString fileId) {
    fileId_ = fileId;
    const QuarkPlayInfo info = co_await ask(quality_);
    take(info);
    emit changed();
}

Task<QuarkPlayInfo> QuarkFilm::ask(QString code, QuarkPlayWish::Original original) {
    const QuarkPlayWish wish{.quality = quarkQualityCode(code), .original = original};
    return context().get<QuarkDriveClient>().getPlayInfo(fileId_, wish);
}

void QuarkFilm::take(const QuarkPlayInfo& info) {
    info_ = info;
    quality_ = info.quality;
    noteAddress();
}

milliseconds QuarkFilm::placeElsewhere(const QDateTime& since) const {
    const bool isOver = info_.lastPlayTime * 10 >= info_.duration * 9;
    const bool isNews = !since.isValid() || (info_.lastPlayedAt && *info_.lastPlayedAt > since);
    return isOver || !isNews ? 0ms : std::chrono::seconds(info_.lastPlayTime);
}

QVariantMap QuarkFilm::headers() const {
    QVariantMap headers;
    for (const auto& [name, value] : context().get<QuarkDriveClient>().mediaHeaders(info_.url))
        headers.insert(name, value);
    return headers;
}

QVariantList QuarkFilm::qualities() const {
    QVariantList list;
    for (const QuarkPlayInfo::Stream& stream : info_.streams)
        list.append(QVariantMap{{"code", stream.quality}, {"label", quarkQualityLabel(stream.quality)}});
    return list;
}

Task<> QuarkFilm::switchQuality(QString code) {
    if (code == quality_ || isSwitching_)
        co_return;
    const QString before = std::exchange(quality_, code);
    isSwitching_ = true;
    emit changed();
    try {
        const QuarkPlayInfo info = co_await ask(code);
        holdPlace();
        take(info);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("切换画质失败: ") + failure.message());
        quality_ = before;
        context().get<Notices>().showErrorToast(QStringLiteral("切换画质失败: ") + failure.message());
    }
    isSwitching_ = false;
    emit changed();
}

Task<> QuarkFilm::readQualities() {
    if (isBusy())
        co_return;
    isRefreshing_ = true;
    emit changed();
    try {
        const bool isOriginal = quality_ == QLatin1String("original");
        const QString quality = isOriginal ? QStringLiteral("auto") : quality_;
        const QuarkPlayInfo info = co_await ask(quality, QuarkPlayWish::Original::always);
        info_.streams = info.streams;
    } catch (const Failure&) {
        context().get<Notices>().showErrorToast(QStringLiteral("画质列表刷新失败，请稍后重试"));
    }
    isRefreshing_ = false;
    emit changed();
}

Task<> QuarkFilm::renewAddress() {
    if (isBusy())
        co_return;
    isSwitching_ = true;
    emit changed();
    try {
        const QuarkPlayInfo info = co_await ask(quality_);
        take(info);
    } catch (const QuarkFailure& failure) {
        // The player has said that it cannot go on, and offers another try.
        logLine(QStringLiteral("无法更新播放地址: ") + failure.message());
        if (failure.kind() == QuarkFailure::Kind::signInNeeded)
            emit signInNeeded();
    }
    isSwitching_ = false;
    emit changed();
}
