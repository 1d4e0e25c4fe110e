#pragma once

#include "app/core/app_context.h"
#include "app/danmaku/danmaku_api.h"

/// The service does not know which episode a video is; the person can look for it.
class NoDanmakuMatch : public Failure {
public:
    NoDanmakuMatch()
        : Failure(QStringLiteral("未匹配到弹幕，可在弹幕设置中手动搜索")) {}
};

/// Finds the comments of a video and keeps them: which episode a name stands for in the preferences, the
/// comments themselves in the folder "danmu_cache". Owned by one player.
class DanmakuLoader : public QObject {
    Q_OBJECT

public:
    explicit DanmakuLoader(AppContext& context)
        : context_(context) {}

    /// Of the video with this name. Fails with NoDanmakuMatch, or because the service did not answer.
    Task<std::vector<DanmakuComment>> load(QString name);
    /// The person's own choice, which holds for that name from now on.
    Task<std::vector<DanmakuComment>> loadEpisode(QString name, DanmakuEpisode episode);
    Task<std::vector<DanmakuWork>> search(QString keyword);
    Task<std::vector<DanmakuEpisode>> episodes(QString workId);

    /// Ends what is under way.
    void dispose() { cancel_ = CancelSource(); }

private:
    Task<DanmakuApi> api();
    Task<std::vector<DanmakuComment>> fetch(DanmakuApi service, DanmakuEpisode episode);

    AppContext& context_;
    CancelSource cancel_;
};

/// What the comment service looks for: an episode's own name often says only its number.
QString danmakuName(const QString& title, const QString& episodeName);
