#include "app/sources/netdisk/pages/found_shares.h"

#include "app/core/navigator.h"
#include "app/sources/netdisk/pages/known_drives.h"

void FoundShares::search(const QString& keyword) {
    keyword_ = keyword;
    total_ = 0;
    emit changed();
    list_.reset();
}

void FoundShares::sortBy(int sort, const QString& keyword) {
    if (sort == manner_.sort)
        return;
    manner_.sort = sort;
    search(keyword);
}

Task<PanSearchReply> FoundShares::ask(PanSearchRequest wanted) {
    QString problem;
    try {
        const PanSearchReply reply = co_await searchShareLinks(page_.context(), wanted);
        co_return reply;
    } catch (const PanSearchRefusal& refusal) {
        problem = manner_.problemOf(refusal, true);
    } catch (const Failure& failure) {
        problem = manner_.problemOf(failure, false);
    }
    throw Failure(problem);
}

Task<FoundShares::List::Page> FoundShares::searchResources(int page) {
    if (keyword_.isEmpty())
        co_return List::Page{{}, true};
    const PanSearchRequest wanted{
        .keyword = keyword_, .page = page, .pageSize = manner_.pageSize, .sort = manner_.sort};
    const PanSearchReply reply = co_await ask(wanted);
    // Of an older search nothing is shown, and nothing is counted.
    if (wanted.keyword == keyword_ && wanted.sort == manner_.sort) {
        const qint64 held = page == 1 ? 0 : list_.count();
        total_ = int(reply.total.value_or(held + qint64(reply.items.size())));
        emit changed();
    }
    List::Page found{reply.items, int(reply.items.size()) < wanted.pageSize};
    co_return found;
}

void FoundShares::open(int row) {
    const PanSearchItem item = list_.at(row);
    openFoundShare(page_.context(), item.url, item.title);
}

Task<> FoundShares::askForAction(int row) {
    const PanSearchItem item = list_.at(row);
    const QVariantMap arguments{{"item", QVariant::fromValue(item)}};
    const QVariant answer = co_await page_.context().get<Navigator>().open("ShareResultSheet", arguments);
    if (answer.toBool())
        co_await openFoundShare(page_.context(), item.url, item.title);
}
