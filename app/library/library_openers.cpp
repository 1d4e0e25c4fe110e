/*
 * Chooses how a library record is opened: the opener of its source comes first, then a warning for
 * an address that belongs to the source's own scheme, and otherwise the page of a plain video. A
 * Failure thrown on the way becomes an error toast, so callers do not have to catch it.
 */
#include "app/library/library_openers.h"

#include "app/core/notices.h"
#include "app/library/video_sources.h"

namespace {

Task<> openPlainLibraryItem(AppContext& context, LibraryItem item) {
    const QVariantMap arguments{{"video", jsonToVariant(item.record())}};
    co_await context.get<Navigator>().open(QStringLiteral("VideoDetailPage"), arguments);
}

} // namespace

Task<> openLibraryItem(AppContext& context, LibraryItem item) {
    const VideoSource* source = context.get<VideoSources>().ofRecord(item);
    // Null both when no source claims the record and when the source brings no opener, so one
    // check covers the two.
    const auto open = source ? source->records.open : nullptr;
    // Its addresses mean nothing to the page of a plain video.
    const bool needsItsSource =
        source && !source->scheme.isEmpty() && item.videoUrl().startsWith(source->scheme);
    try {
        if (open)
            co_await open(context, item);
        else if (needsItsSource)
            context.get<Notices>().showWarningToast(QStringLiteral("暂不支持此类型的详情页面"));
        else
            co_await openPlainLibraryItem(context, item);
    } catch (const Failure& failure) {
        context.get<Notices>().showErrorToast(QStringLiteral("加载详情失败: ") + failure.message());
    }
}
