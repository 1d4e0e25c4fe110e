/*
 * Carries out changes to the person's sources that begin with a question, an editor or a list sent
 * by somebody. The store is changed in memory first, then saveSources waits for it to be written.
 * Failures end here as toasts, so callers get at most a bool. Each function holds the context
 * rather than a page, which lets it run on after the page is gone.
 */
#include "app/sources/cms/pages/source_changes.h"

#include "app/core/browser.h"
#include "app/core/notices.h"
#include "app/core/outside_addresses.h"
#include "app/sources/cms/search_source_store.h"
#include "app/sources/cms/source_exchange.h"
#include "app/sources/cms/source_request.h"

namespace {

// A bad status is noted and thrown only after the try; thrown inside, it would be caught below and
// get the prefix for network errors.
Task<QString> fetchSharedList(HttpClient& http, QString link) {
    QString problem;
    try {
        const HttpReply reply = co_await askSource(http, link);
        if (reply.status == 200)
            co_return QString::fromUtf8(reply.body);
        problem = QStringLiteral("请求失败，状态码: %1").arg(reply.status);
    } catch (const Failure& failure) {
        problem = QStringLiteral("网络请求错误：") + failure.message();
    }
    throw Failure(problem);
}

} // namespace

Task<> editSource(AppContext& context, QString editor, int id) {
    const QVariantMap arguments{{"sourceId", id}};
    const QVariant answer = co_await context.get<Navigator>().open(editor, arguments);
    // Has to come before toBool(), which is true for the text "delete" as well.
    if (answer.toString() == "delete") {
        const QList<int> ids{id};
        const QString question = editor == "SearchEngineDialog" ? QStringLiteral("确定要删除这个搜索引擎吗？")
                                                                : QStringLiteral("确定要删除这个订阅源吗？");
        co_await removeSources(context, ids, question);
    } else if (answer.toBool()) {
        // The editor has already changed the store by now, so only the writing is left.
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
    // Tells whether the person agreed, not whether the list could be written.
    co_return isMeant;
}

// The text is taken by value, so the coroutine has its own copy across the waits.
Task<> importSources(AppContext& context, QString text) {
    auto& notices = context.get<Notices>();
    try {
        QString document = text;
        if (isWebLink(text))
            document = co_await fetchSharedList(context.get<HttpClient>(), text);
        const auto inWorker = inBackground([document] { return importedSources(document); });
        const std::vector<Json> records = co_await inWorker;
        const int added = context.get<SearchSourceStore>().merge(records);
        const bool isSaved = co_await saveSources(context);
        // When saving fails, saveSources has already shown its own toast, and no success may
        // follow it.
        if (isSaved)
            notices.showSuccessToast(QStringLiteral("成功导入 %1 个订阅源").arg(added));
    } catch (const Failure& failure) {
        notices.showErrorToast(failure.message());
    }
}

Task<bool> saveSources(AppContext& context) {
    try {
        co_await context.get<SearchSourceStore>().saved();
        co_return true;
    } catch (const Failure& failure) {
        context.get<Notices>().showErrorToast(QStringLiteral("保存订阅源失败: ") + failure.message());
    }
    co_return false;
}

Task<> openImportGuide(AppContext& context) {
    try {
        co_await openInBrowser(OutsideAddresses::webSite + QStringLiteral("/guide/import_source"));
    } catch (const Failure&) {
        context.get<Notices>().showErrorToast(QStringLiteral("无法打开帮助文档"));
    }
}
