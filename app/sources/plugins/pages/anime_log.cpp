/*
 * Keeps an anime page's messages as timed lines and derives a line's kind and link from its text
 * when asked, so the wording of a message decides how it is classed.
 */
#include "app/sources/plugins/pages/anime_log.h"

#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QRegularExpression>

void AnimeLog::add(const QDateTime& time, const QString& message) {
    // The application log gets the redacted text; the page's own lines keep whole links, which
    // linkIn() needs.
    logLine(QStringLiteral("【视频解析】") + redactAddress(message));
    addLine(time.toString(QStringLiteral("yyyy-MM-dd hh:mm:ss: ")) + message);
}

QString AnimeLog::linkIn(const QString& line) {
    static const QRegularExpression link(QStringLiteral("https?://\\S+|///\\S+"));
    return link.match(line).captured();
}

AnimeLog::Kind AnimeLog::kindOf(const QString& line) {
    // The first match wins, so errors come first: "❌ 未找到插件" also contains "找到", yet counts as
    // Error.
    static const std::pair<Kind, QStringList> kinds[] = {{Error, {"❌", "失败", "错误"}},
                                                         {Success, {"✅", "成功", "找到"}},
                                                         {Progress, {"🔄", "开始"}},
                                                         {Search, {"🔍"}}};
    for (const auto& [kind, words] : kinds)
        for (const QString& word : words)
            if (line.contains(word))
                return kind;
    return Other;
}

QVariant AnimeLog::data(const QModelIndex& index, int role) const {
    return role == KindRole ? QVariant::fromValue(kindOf(lines()[index.row()]))
                            : SearchLog::data(index, role);
}
