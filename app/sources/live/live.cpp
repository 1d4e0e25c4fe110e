#include "app/sources/live/live.h"

#include "app/core/navigator.h"
#include "app/library/video_sources.h"
#include "app/sources/live/live_stream_finder.h"

void addLive(AppContext& context) {
    context.add<LiveStreamFinder>(context, context.get<HttpClient>(), context.get<BilibiliParser>());
    const PagesOf pages(context.get<Navigator>(), "Kivora/Live");
    pages.add("LiveParsePage", "LiveParsePageView");
    pages.add("LiveUsageSheet", "LiveUsageSheetView", Route::Sheet);
    VideoSource live{
        .id = "live",
        .name = "直播",
        .icon = "live_tv",
        .domains = {"live.bilibili.com", "douyu.com", "huya.com", "live.douyin.com", "cc.163.com"},
        .links = {.page = "LiveParsePage", .pasteHint = "直播链接已复制，在输入框里粘贴即可"}};
    context.get<VideoSources>().add(std::move(live));
}
