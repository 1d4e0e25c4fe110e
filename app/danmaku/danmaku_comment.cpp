/*
 * Reads a server's reply into a sorted list of comments. parseComment() checks one record and
 * cleans its words with oneLine(), key() finds repeats, and what is left is ordered by time. A
 * record that cannot be read is skipped without harm to the others.
 */
#include "app/danmaku/danmaku_comment.h"

#include "app/ui/text/emojis.h"

#include <QSet>
#include <QTextBoundaryFinder>

#include <cmath>

namespace {

// Counted in UTF-16 units, as QString does, and without the ellipsis that a cut line gets.
constexpr int longestLine = 100;

/// The numbers that the protocol has for the places; others are scripts, which nobody runs.
std::optional<DanmakuComment::Place> placeOf(int mode) {
    switch (mode) {
    case 1:
    case 2:
    case 3:
    case 6:
        return DanmakuComment::moving;
    case 4:
        return DanmakuComment::bottom;
    case 5:
        return DanmakuComment::top;
    default:
        return {};
    }
}

/// "time,mode,colour,writer" or, from older services, "time,mode,size,colour,…".
std::optional<DanmakuComment> parseComment(const Json& record) {
    const QStringList facts = textAt(record, "p").split(',');
    if (facts.size() < 3)
        return {};
    // "12.5,1,25,16711680,0" has five facts: size 25, then red. "12.5,1,16711680,ab" has four, so
    // the third is already the colour.
    const bool hasSize = facts.size() > 4;
    bool isTime = false;
    DanmakuComment comment;
    comment.time = facts[0].toDouble(&isTime);
    const auto place = placeOf(facts[1].toInt());
    comment.text = oneLine(textAt(record, "m"));
    if (!isTime || !std::isfinite(comment.time) || comment.time < 0 || !place || comment.text.isEmpty())
        return {};
    comment.place = *place;
    // A size that is no number reads as 0 and becomes 12.
    if (hasSize)
        comment.fontSize = std::clamp(facts[2].toInt(), 12, 40);
    bool isColour = false;
    const uint colour = facts[hasSize ? 3 : 2].toUInt(&isColour);
    if (isColour)
        comment.colour = QColor::fromRgb(colour & 0xFFFFFF);
    return comment;
}

} // namespace

QString DanmakuComment::key() const {
    // Indexed by Place, so the words must keep the order of the enum: moving, top, bottom.
    static const char* const words[] = {"right", "top", "bottom"};
    return QStringLiteral("%1_%2_%3").arg(time, 0, 'f', 3).arg(QLatin1String(words[place])).arg(qHash(text));
}

std::vector<DanmakuComment> parseDanmakuComments(const Json& reply) {
    std::vector<DanmakuComment> comments;
    QSet<QString> seen;
    for (const Json& record : listAt(reply, "comments"))
        if (auto comment = parseComment(record); comment && !seen.contains(comment->key())) {
            seen.insert(comment->key());
            comments.push_back(std::move(*comment));
        }
    // Stable, so comments of the same moment keep the order in which the server sent them.
    std::ranges::stable_sort(comments, {}, &DanmakuComment::time);
    return comments;
}

QString oneLine(const QString& text) {
    QString line;
    // Looks at 400 units at most, which leaves room for spaces and marks that fall away and still
    // bounds the work for a very long text.
    for (const QChar character : text.left(4 * longestLine)) {
        const bool turnsDirection = (character >= QChar(0x202A) && character <= QChar(0x202E)) ||
                                    (character >= QChar(0x2066) && character <= QChar(0x2069));
        if (character.isSpace())
            line += ' ';
        else if (character.category() != QChar::Other_Control && !turnsDirection)
            line += character;
    }
    line = Emojis::whole(line.simplified());
    if (line.size() <= longestLine)
        return line;
    // An emoji of several characters stays whole or goes.
    QTextBoundaryFinder characters(QTextBoundaryFinder::Grapheme, line);
    characters.setPosition(longestLine);
    if (!characters.isAtBoundary())
        characters.toPreviousBoundary();
    return line.left(characters.position()) + QStringLiteral("…");
}
