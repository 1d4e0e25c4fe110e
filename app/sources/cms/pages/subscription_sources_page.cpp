/*
 * Shows the store's sources as rows and joins each with what its last test said. Rows are not kept
 * up by hand: a change in the store refreshes them all, while a test replaces just its own row.
 * Test results live in the page by source id and count only for the address that was tested.
 * Changes to the list go through the functions shared with other pages, which ask, save and report
 * failures.
 */
#include "app/sources/cms/pages/subscription_sources_page.h"

#include "app/core/notices.h"
#include "app/sources/cms/pages/source_changes.h"
#include "app/sources/cms/source_exchange.h"

#include <QClipboard>
#include <QGuiApplication>

void SubscriptionSourcesPage::opened() {
    const auto& store = app<SearchSourceStore>();
    // With this as the context, Qt drops the connection when the page is destroyed, so the lambda
    // cannot run on a page that is gone.
    connect(&store, &SearchSourceStore::changed, this, [this] {
        rows_.refresh();
        emit changed();
    });
    if (!store.problem().isEmpty())
        app<Notices>().showErrorToast(QStringLiteral("加载订阅源失败: ") + store.problem());
    emit changed();
}

std::vector<SubscriptionRow> SubscriptionSourcesPage::currentRows() const {
    std::vector<SubscriptionRow> rows;
    for (const SearchSource& source : app<SearchSourceStore>().sources())
        rows.push_back(rowOf(source));
    return rows;
}

SubscriptionRow SubscriptionSourcesPage::rowOf(const SearchSource& source) const {
    SubscriptionRow row{.source = source, .isTesting = testing_.contains(source.id)};
    const auto test = tests_.find(source.id);
    // After an edit the id is the same but the address may differ; the old answer is then left out
    // and the row looks untested.
    if (test != tests_.end() && test->url == source.url())
        row.result = test->result;
    return row;
}

QVariantList SubscriptionSourcesPage::ids() const {
    QVariantList ids;
    for (const SearchSource& source : app<SearchSourceStore>().sources())
        ids.append(source.id);
    return ids;
}

QString SubscriptionSourcesPage::testSummary() const {
    // Counts rows rather than tests_, which may still hold results of removed sources or of old
    // addresses. With three sources, two tested and one of them reachable, this gives "可用 1/2".
    const std::vector<SubscriptionRow> rows = currentRows();
    const auto tested = std::ranges::count_if(rows, [](const auto& row) { return row.result.has_value(); });
    const auto reachable = std::ranges::count_if(rows, &SubscriptionRow::isReachable);
    return tested > 0 ? QStringLiteral("可用 %1/%2").arg(reachable).arg(tested) : QString();
}

void SubscriptionSourcesPage::move(int from, int to) {
    app<SearchSourceStore>().move(from, to);
    // Not waited for: the notice below tells of the new order, and a failed save brings a toast of
    // its own.
    saveSources(context());
    app<Notices>().showSnackBar(QStringLiteral("订阅源顺序已更新"), 1000);
}

Task<> SubscriptionSourcesPage::editSource(int id) {
    // The :: is needed, since the plain name would find the member, which hides the shared
    // function.
    co_await ::editSource(context(), QStringLiteral("SourceEditorSheet"), id);
}

void SubscriptionSourcesPage::remove(int id) {
    removeSources(context(), {id}, QStringLiteral("确定要删除这个订阅源吗？"));
}

Task<> SubscriptionSourcesPage::deleteSelected(QVariantList ids) {
    QList<int> chosen;
    for (const QVariant& id : ids)
        chosen.append(id.toInt());
    if (chosen.isEmpty())
        co_return;
    const QString question = QStringLiteral("确定要删除选中的 %1 个订阅源吗？").arg(chosen.size());
    const bool areGone = co_await removeSources(context(), chosen, question);
    // The selection stays when the person says no.
    if (areGone)
        emit selectionDone();
}

void SubscriptionSourcesPage::copyAddress(int id) {
    const SearchSource* source = app<SearchSourceStore>().find(id);
    if (!source)
        return;
    QGuiApplication::clipboard()->setText(source->url());
    app<Notices>().showSnackBar(QStringLiteral("API 地址已复制"), 1000);
}

void SubscriptionSourcesPage::openGuide() { openImportGuide(context()); }

Task<> SubscriptionSourcesPage::askForImport() {
    const QVariant answer = co_await app<Navigator>().open(QStringLiteral("PasteImportSheet"));
    if (const QString text = answer.toString().trimmed(); !text.isEmpty())
        co_await importText(text);
}

Task<> SubscriptionSourcesPage::importText(QString text) {
    // Set up before the flag, so that the flag is cleared however the import ends.
    const Finally ended(this, [this] {
        isImporting_ = false;
        emit changed();
    });
    isImporting_ = true;
    emit changed();
    co_await importSources(context(), text);
}

Task<> SubscriptionSourcesPage::exportSources() {
    auto& notices = app<Notices>();
    const auto& store = app<SearchSourceStore>();
    if (store.sources().empty())
        co_return notices.showErrorToast(QStringLiteral("没有可导出的订阅源"));
    const QVariantMap arguments{{"count", int(store.sources().size())}};
    const QVariant isWanted = co_await app<Navigator>().open(QStringLiteral("ExportSourcesSheet"), arguments);
    if (!isWanted.toBool())
        co_return;
    // The list is read after the answer, so a change made while the sheet was open is in the
    // export.
    QGuiApplication::clipboard()->setText(exportDocument(store.sources(), app<Clock>().now()));
    notices.showSuccessToast(QStringLiteral("订阅源已复制到剪贴板"));
}

/// The row alone changes, and what the head says.
void SubscriptionSourcesPage::showTestOf(int id) {
    if (const SearchSource* source = app<SearchSourceStore>().find(id))
        rows_.put(rowOf(*source));
    emit changed();
}

Task<> SubscriptionSourcesPage::testSource(int id, bool showToast) {
    const SearchSource* source = app<SearchSourceStore>().find(id);
    // A source that is gone, or whose test is still under way, is passed over.
    if (!source || testing_.contains(id))
        co_return;
    // The address is copied before the wait, and source is not used after it, as the list may
    // change meanwhile. The copy also lets rowOf tell whether the result still fits.
    Test test{.url = source->url()};
    testing_.insert(id);
    showTestOf(id);
    auto& notices = app<Notices>();
    try {
        test.result = co_await ::testSource(app<HttpClient>(), app<Clock>(), test.url);
        if (showToast)
            notices.showSnackBar(
                (test.result.isOk ? QStringLiteral("订阅源可访问：") : QStringLiteral("订阅源测试失败：")) +
                    test.result.message,
                2000);
    } catch (const Failure& failure) {
        // A failure is kept as a result too, so the source counts as tested but not reachable.
        test.result = {false, QStringLiteral("连接失败")};
        if (showToast)
            notices.showErrorToast(QStringLiteral("订阅源测试失败：") + failure.message());
    }
    // The result goes in before the row is shown again, so the row changes from testing to tested
    // in one step.
    tests_.insert(id, test);
    testing_.remove(id);
    showTestOf(id);
}

Task<> SubscriptionSourcesPage::testAllSources() {
    const QVariantList all = ids();
    // Does not start while any test is running, be it of a single source or an earlier round.
    if (all.isEmpty() || !testing_.isEmpty())
        co_return;
    auto& notices = app<Notices>();
    notices.showSnackBar(QStringLiteral("开始测试全部订阅源"), 1000);
    // One after another, over the ids as they were at the start. Sources added meanwhile are not
    // tested, and removed ones are passed over by testSource.
    for (const QVariant& id : all)
        co_await testSource(id.toInt(), false);
    const std::vector<SubscriptionRow> rows = currentRows();
    const auto reachable = std::ranges::count_if(rows, &SubscriptionRow::isReachable);
    // Here the total is every row, unlike in testSummary, where it is the tested ones.
    notices.showSnackBar(QStringLiteral("测试完成，%1/%2 个可访问").arg(reachable).arg(rows.size()), 2000);
}
