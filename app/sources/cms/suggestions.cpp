/*
 * Clears the old words at once, waits out the typing, then asks the source. Each call takes a
 * number from newest_, and a call that finds a higher one after a wait ends silently.
 */
#include "app/sources/cms/suggestions.h"

#include "platform/clock/clock.h"

Task<> Suggestions::find(QString text) {
    const int mine = ++newest_;
    show({});
    if (text.isEmpty())
        co_return;
    co_await page_.context().get<Clock>().wait(500ms);
    if (mine != newest_)
        co_return;
    const Task<QStringList> asking = source_(text);
    const QStringList words = co_await asking;
    if (mine == newest_)
        show(words);
}

void Suggestions::show(const QStringList& words) {
    if (words == words_)
        return;
    words_ = words;
    emit changed();
}
