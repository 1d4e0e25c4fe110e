#include "app/sources/netdisk/pages/pan_search_page.h"

void PanSearchPage::search(const QString& text) {
    const QString keyword = text.trimmed();
    if (keyword.isEmpty())
        return;
    recent_.add(keyword);
    found_.search(keyword);
}

void PanSearchPage::sortBy(int sort, const QString& text) {
    const QString typed = text.trimmed();
    if (!typed.isEmpty() && sort != found_.sort())
        recent_.add(typed);
    found_.sortBy(sort, typed.isEmpty() ? found_.keyword() : typed);
}
