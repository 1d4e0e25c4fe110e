#include "quark_film.h"

#include "app/core/notices.h"
#include "platform/text/log.h"

Task<> QuarkFilm::load(QString fileId) {
    fileId_ = fileId;
    const QuarkPlayWish wish{.quality = quarkQualityCode(quality_), .withOriginal = true};
    info_ = co_await context_.get<QuarkDriveClient>().getPlayInfo(fileId, wish);
    quality_ = info_.quality;
    emit changed();
}

QVariantMap QuarkFilm::headers() const {
    QVariantMap headers;
    for (const auto& [name, value] : context_.get<QuarkDriveClient>().mediaHeaders(info_.url))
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
        const QuarkPlayWish wish{.quality = quarkQualityCode(code), .withOriginal = true};
        const QuarkPlayInfo info = co_await context_.get<QuarkDriveClient>().getPlayInfo(fileId_, wish);
        if (player_)
            resume_ = Resume{player_->position(), player_->isPlaying(), speed_};
        start_ = resume_ ? resume_->position : start_;
        info_ = info;
        quality_ = info.quality;
    } catch (const Failure& failure) {
        logLine(QStringLiteral("切换画质失败: ") + failure.message());
        quality_ = before;
        context_.get<Notices>().showErrorToast(QStringLiteral("切换画质失败: ") + failure.message());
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
        const QuarkPlayWish wish{.quality = isOriginal ? QStringLiteral("auto") : quality_,
                                 .withOriginal = true};
        const QuarkPlayInfo info = co_await context_.get<QuarkDriveClient>().getPlayInfo(fileId_, wish);
        info_.streams = info.streams;
    } catch (const Failure&) {
        context_.get<Notices>().showErrorToast(QStringLiteral("画质列表刷新失败，请稍后重试"));
    }
    isRefreshing_ = false;
    emit changed();
}

void QuarkFilm::noteSpeed(double speed) {
    speed_ = speed;
    emit changed();
}

Task<> QuarkFilm::resumePlayback() {
    if (!resume_ || !player_)
        co_return;
    // Whatever opens next begins where it likes.
    const Resume resume = *std::exchange(resume_, std::nullopt);
    try {
        if (std::chrono::abs(player_->position() - resume.position) > 500ms)
            co_await player_->seekTo(resume.position);
        if (player_)
            co_await player_->setSpeed(resume.speed);
        if (player_ && resume.isPlaying)
            co_await player_->play();
        else if (player_)
            co_await player_->pause();
    } catch (const Failure&) {
        context_.get<Notices>().showErrorToast(QStringLiteral("恢复播放位置失败，请手动调整进度"));
    }
}
