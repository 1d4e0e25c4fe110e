#include "app/library/library_openers.h"

#include "app/core/notices.h"

namespace {

/// Sources whose addresses mean nothing to the page of a plain video.
bool needsItsSource(const QString& sourceType) {
    static const QSet<QString> sources{QStringLiteral("emby"), QStringLiteral("quark"),
                                       QStringLiteral("anime"), QStringLiteral("netdisk"),
                                       QStringLiteral("room")};
    return sources.contains(sourceType);
}

Task<> openPlainLibraryItem(AppContext& context, LibraryItem item) {
    const QVariantMap arguments{{"video", jsonToVariant(item.record())}};
    co_await context.get<Navigator>().open(QStringLiteral("VideoDetailPage"), arguments);
}

} // namespace

Task<> openLibraryItem(AppContext& context, LibraryItem item, Json progress) {
    const LibraryOpeners::Opener opener = context.get<LibraryOpeners>().find(item.sourceType());
    try {
        if (opener)
            co_await opener(context, item, progress);
        else if (needsItsSource(item.sourceType()))
            context.get<Notices>().showWarningToast(QStringLiteral("暂不支持此类型的详情页面"));
        else
            co_await openPlainLibraryItem(context, item);
    } catch (const Failure& failure) {
        context.get<Notices>().showErrorToast(QStringLiteral("加载详情失败: ") + failure.message());
    }
}
