#include "app/library/play_list.h"

#include <QStringList>

std::vector<Episode> parsePlayList(const QString& text) {
    const QStringList sources = text.split(QStringLiteral("$$$"));
    std::vector<Episode> episodes;
    for (const QString& entry : sources[sources.size() > 1 ? 1 : 0].split('#')) {
        const qsizetype separator = entry.indexOf('$');
        if (separator >= 0)
            episodes.push_back({entry.left(separator), entry.mid(separator + 1)});
    }
    return episodes;
}

bool continuesSeries(const QString& playText, const QString& olderPlayText) {
    const std::vector<Episode> episodes = parsePlayList(playText);
    const std::vector<Episode> older = parsePlayList(olderPlayText);
    return !older.empty() && episodes.size() >= older.size() && episodes.front().url == older.front().url;
}
