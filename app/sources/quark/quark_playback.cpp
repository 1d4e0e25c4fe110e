#include "app/sources/quark/quark_playback.h"

#include "platform/text/log.h"

QuarkPlayback::QuarkPlayback(QuarkSession& session, Clock& clock)
    : session_(session)
    , clock_(clock) {
    connect(&session, &QuarkSession::accountChanged, this, [this] { answers_.clear(); });
}

Task<Json> QuarkPlayback::fetchPlayResponse(QString fileId, bool mayBeCached) {
    if (const auto known = answers_.constFind(fileId);
        mayBeCached && known != answers_.cend() && clock_.elapsed() - known->time < 300s)
        co_return known->answer;
    const int account = session_.accountKey();
    const Json wanted{
        {"fid", fileId}, {"resolutions", "normal,low,high,super,2k,4k"}, {"supports", "fmp4,mp4,m3u8"}};
    const Json answer = co_await session_.postJson("file/v2/play", wanted);
    if (account != session_.accountKey())
        co_return answer;
    constexpr qsizetype mostAnswers = 200;
    if (answers_.size() > mostAnswers)
        answers_.clear();
    answers_.remove(fileId);
    if (intAt(answer, "status", 200) == 200 && !listAt(valueAt(answer, "data"), "video_list").empty())
        answers_.insert(fileId, {answer, clock_.elapsed()});
    co_return answer;
}

Task<QuarkPlayInfo> QuarkPlayback::getPlayInfo(QString fileId, QuarkPlayWish wish) {
    using Wanted = QuarkPlayWish::Original;
    const Wanted wanted = wish.quality == QLatin1String("original") ? Wanted::always : wish.original;
    const bool isOffered = wanted != Wanted::none;
    // Side by side with the streams: the person waits for both.
    const Task<Original> asking = isOffered ? originalOf(fileId) : readyTask(Original());
    const Json answer = co_await fetchPlayResponse(fileId, wish.mayBeCached);
    std::optional<QuarkPlayInfo> info = playInfoOf(answer, wish.quality, {});
    // A film that could play must not wait for what is only an offer.
    if (info && wanted == Wanted::soon)
        co_await doneWithin(clock_, asking, 2s);
    Original original;
    if (!info || wanted != Wanted::soon || asking.isDone()) {
        original = co_await asking;
        info = playInfoOf(answer, wish.quality, original.file.url);
    }
    if (!info && !isOffered) {
        logLine(QStringLiteral("无可用转码流，尝试回退到下载直链（原画）"));
        original = co_await originalOf(fileId);
        info = playInfoOf(answer, wish.quality, original.file.url);
    }
    if (!info && original.problem && original.problem->kind() != QuarkFailure::Kind::refused)
        throw *original.problem;
    if (!info)
        throw QuarkFailure(QuarkFailure::Kind::refused,
                           QStringLiteral("获取视频信息失败: 视频可能正在转码中，请稍后再试"));
    if (info->fileName.isEmpty())
        info->fileName = original.file.title.isEmpty() ? QStringLiteral("未知视频") : original.file.title;
    co_return *info;
}

Task<QuarkPlayback::Original> QuarkPlayback::originalOf(QString fileId) {
    Original original;
    try {
        original.file = co_await downloadInfo(fileId);
    } catch (const QuarkFailure& failure) {
        logLine(QStringLiteral("获取视频直链失败: ") + failure.message());
        original.problem = failure;
    }
    co_return original;
}

Task<QStringList> QuarkPlayback::probeQuarkResolutions(QString fileId) {
    const Json answer = co_await fetchPlayResponse(fileId, false);
    QStringList qualities;
    for (const Json& variant :
         usablePlayVariants(valueAt(dataOf(answer, QStringLiteral("获取视频失败")), "video_list")))
        if (!isOriginalVariant(variant))
            qualities.append(qualityOf(variant));
    co_return qualities;
}

Task<QuarkPlayback::Download> QuarkPlayback::downloadInfo(QString fileId) {
    const Json wanted{{"fids", {fileId}}};
    const Json answer = co_await session_.postJson("file/download", wanted);
    const Json& files = dataOf(answer, QStringLiteral("获取视频直链失败"));
    const Json file = files.is_array() && !files.empty() ? files.front() : Json();
    Download download{textAt(file, "download_url"), textAt(file, "file_name")};
    if (download.url.isEmpty())
        throw QuarkFailure(QuarkFailure::Kind::refused, QStringLiteral("夸克云盘没有给出下载地址"));
    co_return download;
}

Task<QString> QuarkPlayback::directDownloadUrl(QString fileId) {
    const Download download = co_await downloadInfo(fileId);
    co_return download.url;
}
