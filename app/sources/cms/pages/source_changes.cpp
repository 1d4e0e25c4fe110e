#include "app/sources/cms/pages/source_changes.h"

#include "app/core/browser.h"
#include "app/core/notices.h"
#include "app/core/outside_addresses.h"
#include "app/sources/cms/search_source_store.h"

Task<> editSource(AppContext& context, QString editor, int id) {
    const QVariantMap arguments{{"sourceId", id}};
    const QVariant answer = co_await context.get<Navigator>().open(editor, arguments);
    if (answer.toString() == "delete") {
        const QList<int> ids{id};
        const QString question = editor == "SearchEngineDialog" ? QStringLiteral("确定要删除这个搜索引擎吗？")
                                                                : QStringLiteral("确定要删除这个订阅源吗？");
        co_await removeSources(context, ids, question);
    } else if (answer.toBool()) {
        co_await saveSources(context);
    }
}

Task<bool> removeSources(AppContext& context, QList<int> ids, QString question) {
    Notices::Question words{.title = QStringLiteral("删除确认"),
                            .message = question,
                            .confirmLabel = QStringLiteral("删除"),
                            .isDestructive = true,
                            .icon = QStringLiteral("delete")};
    const bool isMeant = co_await context.get<Notices>().confirm(std::move(words));
    if (isMeant) {
        context.get<SearchSourceStore>().remove(ids);
        co_await saveSources(context);
    }
    co_return isMeant;
}

Task<> saveSources(AppContext& context) {
    try {
        co_await context.get<SearchSourceStore>().saved();
    } catch (const Failure& failure) {
        context.get<Notices>().showErrorToast(QStringLiteral("保存订阅源失败: ") + failure.message());
    }
}

Task<> openImportGuide(AppContext& context) {
    try {
        co_await openInBrowser(OutsideAddresses::webSite + QStringLiteral("/guide/import_source"));
    } catch (const Failure&) {
        context.get<Notices>().showErrorToast(QStringLiteral("无法打开帮助文档"));
    }
}
