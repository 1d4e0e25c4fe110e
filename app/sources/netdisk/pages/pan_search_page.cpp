#include "pan_search_page.h"

#include "app/core/navigator.h"
#include "known_drives.h"

void PanSearchPage::search(const QString& text) {
    const QString keyword = text.trimmed();
    if (keyword.isEmpty())
        return;
    keyword_ = keyword;
    total_ = 0;
    recent_.add(keyword);
    emit changed();
    results_.reset();
}

void PanSearchPage::sortBy(int sort, const QString& text) {
    if (sort == sort_)
        return;
    sort_ = sort;
    search(text.trimmed().isEmpty() ? keyword_ : text);
}

Task<PanSearchReply> PanSearchPage::ask(PanSearchRequest wanted) {
    QString problem;
    try {
        const PanSearchReply reply = co_await searchShareLinks(context(), wanted);
        co_return reply;
    } catch (const PanSearchRefusal&) {
        throw;
    } catch (const Failure& failure) {
        problem = QStringLiteral("搜索出错: ") + failure.message();
    }
    throw Failure(problem);
}

Task<PanSearchPage::Results::Page> PanSearchPage::fetchPage(int page) {
    const PanSearchRequest wanted{.keyword = keyword_, .page = page, .sort = sort_};
    const PanSearchReply reply = co_await ask(wanted);
    // Of an older search nothing is shown, and nothing is counted.
    if (wanted.keyword == keyword_ && wanted.sort == sort_) {
        const qint64 held = page == 1 ? 0 : results_.count();
        total_ = int(reply.total.value_or(held + qint64(reply.items.size())));
        emit changed();
    }
    Results::Page found{reply.items, int(reply.items.size()) < wanted.pageSize};
    co_return found;
}

void PanSearchPage::openResult(int row) {
    const PanSearchItem item = results_.at(row);
    openFoundShare(context(), item.url, item.title);
}

Task<> PanSearchPage::askForAction(int row) {
    const PanSearchItem item = results_.at(row);
    const QVariantMap arguments{{"item", QVariant::fromValue(item)}};
    const QVariant answer = co_await app<Navigator>().open("ShareResultSheet", arguments);
    if (answer.toBool())
        co_await openFoundShare(context(), item.url, item.title);
}
