/*
 * Reads release names by running compiled patterns over them in a fixed order. parseMediaTitle
 * strips prefixes, reads year, counts, size and tags from what is left, and then has cleanTitle
 * blank those same facts out to find the bare title. The episode functions try the "S01E03" form
 * before the "第5话" form, and formatEpisodeLabel leans on parseMediaTitle for folder names and for
 * heads before "第". compareEpisodes works on numbers that numberedName has already read. Nothing
 * is kept between calls but the compiled patterns.
 */
#include "app/sources/quark/release_names.h"

#include "platform/text/natural_order.h"
#include "platform/text/regex_text.h"

#include <algorithm>
#include <vector>

namespace {

using Patterns = std::vector<QRegularExpression>;

Patterns patternsOf(std::initializer_list<const char*> texts) {
    Patterns patterns;
    for (const char* text : texts)
        patterns.push_back(browserRegex(QString::fromUtf8(text)));
    return patterns;
}

struct Label {
    const char* label;
    const char* pattern;
};

/// All that is looked for, compiled once.
struct NamePatterns {
    Patterns titlePrefixes =
        patternsOf({R"(^\s*Top\d+[.\s、]+)", R"(^\s*(?:ID|XH\s*id)\s*[:：]\s*\d+[_\s-]*)",
                    R"(^\s*\d{1,6}[、._\-\s]+(?=\S))", R"(^\s*[A-Z](?:\s+|[-—]+)(?=\S))"});
    QRegularExpression invisible = browserRegex(QStringLiteral("[\\u200b-\\u200f\\ufeff]"));
    // 1950 to 2039, and not inside a longer number, so neither 1080 nor 20190501 is read as a
    // year.
    QRegularExpression releaseYear = browserRegex(R"((?<!\d)(19[5-9]\d|20[0-3]\d)(?!\d))");
    QRegularExpression episodes = browserRegex(QStringLiteral(R"((\d+)\s*[集话])"));
    QRegularExpression seasonRange = browserRegex(QStringLiteral(R"((\d+)\s*[-~至]\s*(\d+)\s*季)"));
    QRegularExpression allSeasons = browserRegex(QStringLiteral(R"(全\s*(\d+)\s*季)"));
    QRegularExpression parts = browserRegex(QStringLiteral(R"((\d+)\s*部)"));
    // The unit must not run on into letters: "45.2GB" counts, "5GHz" does not.
    QRegularExpression size = browserRegex(R"((\d+(?:\.\d+)?)\s*G(?:B)?(?![a-zA-Z]))");

    // Tags are listed in this order, so it also decides which one countLabel falls back on.
    std::vector<std::pair<QString, QRegularExpression>> qualityTags = [] {
        std::vector<std::pair<QString, QRegularExpression>> tags;
        // In "BD1080P" no word boundary follows BD, so the lookahead for 1080 is what finds 蓝光
        // there.
        for (const auto& [label, pattern] :
             std::initializer_list<Label>{{"4K", "4K|2160[pP]"},
                                          {"2K", "2K"},
                                          {"1080P", "1080[pP]"},
                                          {"HDR", "HDR(?:10)?"},
                                          {"杜比视界", R"(杜比视界|Dolby\s*Vision|\bDV\b)"},
                                          {"REMUX", "REMUX|[Rr]emux"},
                                          {"蓝光", R"(蓝光原盘|蓝光|BluRay|Blu-ray|\bBD\b|BD(?=1080))"},
                                          {"WEB-DL", "WEB-DL"},
                                          {"修复版", "修复版"}})
            tags.emplace_back(QString::fromUtf8(label), browserRegex(QString::fromUtf8(pattern)));
        return tags;
    }();

    // Opening and closing kinds need not agree, and a group ends at the first closing bracket,
    // nested or not.
    QRegularExpression bracketGroup = browserRegex(QStringLiteral(R"([\[【(（][^\]】)）]*[\]】)）])"));
    QRegularExpression bracketTagWords = browserRegex(
        QStringLiteral("字幕|音轨|蓝光|原盘|版|双语|国英|中字|简繁|高码|修复|全集|内封|国日|国粤"));
    QRegularExpression hanRun = browserRegex(QStringLiteral("[\\u4e00-\\u9fff]{2,}"));
    Patterns noiseWords = patternsOf(
        {R"(\S*(?:字幕|音轨|双字|配音|双语|中字|简繁|高码|珍藏版|全集|完整版|特效)\S*)",
         R"(内封|国英|国日|国粤|国配|简英|豆瓣评分[\d.]+)", R"(\(\d\)$|（\d）$)",
         R"(\d+\s*帧|(?<![\u4e00-\u9fff])电影(?![\u4e00-\u9fff])|(?<=\s)版(?=\s|$)|(?<![\dA-Za-z])(?:1080|720|2160)(?![\dA-Za-z]))"});
    // Has to cover the same wordings as the count and size patterns above; a form known only to
    // those would be counted and still stay in the title.
    QRegularExpression countToken = browserRegex(QStringLiteral(
        R"(\d+\s*[-~至]\s*\d+\s*季|全\s*\d+\s*季|\d+\s*[集话]全?|\d+\s*部|\d+(?:\.\d+)?\s*G(?:B)?(?![a-zA-Z]))"));
    QRegularExpression bracket = browserRegex(QStringLiteral(R"([\[\]【】()（）《》])"));
    QRegularExpression leaders = browserRegex(QStringLiteral(R"([.…_]{2,}|[|])"));
    QRegularExpression spaces = browserRegex(R"(\s+)");
    QRegularExpression edges = browserRegex(QStringLiteral(R"(^[\s.\-_·、]+|[\s.\-_·、]+$)"));
    QRegularExpression bracketedTitle =
        browserRegex(QStringLiteral(R"([\[【(（]([^\]】)）]*[\u4e00-\u9fff]{2,}[^\]】)）]*)[\]】)）])"));
    // Han characters set apart by hyphens, as in "雪-国-特" or "雪--国".
    QRegularExpression hyphenatedHan = browserRegex(QStringLiteral(
        R"([\u4e00-\u9fff]-[A-Za-z\u4e00-\u9fff]-[\u4e00-\u9fff]|[\u4e00-\u9fff]-{2,}[\u4e00-\u9fff])"));
    QRegularExpression onlyDigits = browserRegex(R"(^[\d\s.\-_]+$)");

    QRegularExpression fileExtension =
        browserRegex(R"(\.(mp4|mkv|avi|mov|ts|flv|rmvb|wmv|m4v)$)", QStringLiteral("i"));
    // Group 2 is the season and may be absent, group 3 the episode. The lookahead refuses a fourth
    // digit, so "E1080" is no episode.
    QRegularExpression seasonEpisode =
        browserRegex(R"([.\s_-]?(S(\d{1,2}))?[.\s_-]?E(\d{1,3})(?!\d))", QStringLiteral("i"));
    QRegularExpression episodeNumber = browserRegex(QStringLiteral(R"(第\s*(\d{1,3})\s*[话集])"));
    QRegularExpression labelEdges = browserRegex(R"(^[\s\-_]+|[\s\-_]+$)");
};

// Built on the first call; C++ guards the initialisation of a local static against concurrent
// first calls.
const NamePatterns& patterns() {
    static const NamePatterns compiled;
    return compiled;
}

/// None also for a number that no count can be.
std::optional<int> numberIn(const QRegularExpressionMatch& match, int group = 1) {
    // toInt also fails on the null text of a group that took no part, such as the season in "E03",
    // so callers need not check for that.
    bool isNumber = false;
    const int number = match.captured(group).toInt(&isNumber);
    return match.hasMatch() && isNumber ? std::optional(number) : std::nullopt;
}

// Goes on until a whole pass finds nothing, since taking one prefix off can uncover another:
// "Top3. 12、Show" becomes "12、Show" and then "Show".
QString withoutPrefixes(QString name) {
    for (bool isChanged = true; isChanged;) {
        isChanged = false;
        for (const QRegularExpression& prefix : patterns().titlePrefixes) {
            const QRegularExpressionMatch match = prefix.match(name);
            if (!match.hasMatch() || match.capturedLength() == 0)
                continue;
            QString rest = name;
            rest.remove(match.capturedStart(), match.capturedLength());
            // A name that is nothing but its prefix, such as "Top10.", keeps it rather than
            // becoming empty.
            if (rest.trimmed().isEmpty())
                continue;
            name = rest;
            isChanged = true;
        }
    }
    return name;
}

/// Brackets around a title stay, those around notes go.
QString withoutNotes(const QString& name) {
    QString kept;
    qsizetype end = 0;
    for (auto groups = patterns().bracketGroup.globalMatch(name); groups.hasNext();) {
        const QRegularExpressionMatch group = groups.next();
        kept += name.mid(end, group.capturedStart() - end);
        // "【国英双语】" has no words left after this and is dropped; "【雪国特快】" still has two Han
        // characters in a row and stays whole.
        const QString words = group.captured().remove(patterns().bracketTagWords);
        if (patterns().hanRun.match(words).hasMatch())
            kept += group.captured();
        // Moves past a dropped group too, or its text would be copied along with the next stretch.
        end = group.capturedEnd();
    }
    return kept + name.mid(end);
}

// Bracketed notes go first, while their brackets still mark them. Matches become blanks instead of
// vanishing, so that the words on either side do not join; the blanks are collapsed near the end
// and the edges trimmed last.
QString cleanTitle(const QString& name) {
    const QString blank(' ');
    QString title = withoutNotes(name);
    for (const auto& [label, pattern] : patterns().qualityTags)
        title.replace(pattern, blank);
    for (const QRegularExpression& words : patterns().noiseWords)
        title.replace(words, blank);
    for (const QRegularExpression* noise : {&patterns().releaseYear, &patterns().countToken,
                                            &patterns().bracket, &patterns().leaders, &patterns().spaces})
        title.replace(*noise, blank);
    title.remove(patterns().edges);
    // When everything was taken as noise, the first bracket holding two Han characters in a row
    // supplies the title; without one the result is empty.
    return title.isEmpty() ? patterns().bracketedTitle.match(name).captured(1).trimmed() : title;
}

// Two is the least width: 5 gives "05", 123 stays "123".
QString twoDigits(int number) { return QStringLiteral("%1").arg(number, 2, 10, QChar('0')); }

struct Word {
    const char* word;
    const char* label;
};
// The order of the table decides, not the place in the name, and case matters.
QString firstOf(std::initializer_list<Word> words, const QString& name) {
    for (const auto& [word, label] : words)
        if (name.contains(QString::fromUtf8(word)))
            return QString::fromUtf8(label);
    return {};
}

} // namespace

QString ParsedMediaTitle::countLabel() const {
    if (episodeCount)
        return QStringLiteral("%1 集").arg(*episodeCount);
    if (seasonCount)
        return QStringLiteral("%1 季").arg(*seasonCount);
    if (partCount)
        return QStringLiteral("%1 部").arg(*partCount);
    return tags.value(0);
}

// "Top3. 雪国特快 2019 4K 12集全 45.2GB" gives the year 2019, 12 episodes, "45.2 GB" and the tag "4K";
// blanking these leaves the title "雪国特快".
ParsedMediaTitle parseMediaTitle(const QString& name) {
    // Invisible characters go first, as one at the start would keep the anchored prefixes from
    // matching.
    const QString text = withoutPrefixes(QString(name).remove(patterns().invisible).trimmed());
    ParsedMediaTitle parsed;
    parsed.year = numberIn(patterns().releaseYear.match(text));
    parsed.episodeCount = numberIn(patterns().episodes.match(text));
    // The end of a range is the count: "1-3季" gives 3. Only without a range is the "全3季" form
    // tried.
    parsed.seasonCount = numberIn(patterns().seasonRange.match(text), 2);
    if (!parsed.seasonCount)
        parsed.seasonCount = numberIn(patterns().allSeasons.match(text));
    parsed.partCount = numberIn(patterns().parts.match(text));
    if (const auto size = patterns().size.match(text); size.hasMatch())
        parsed.sizeLabel = size.captured(1) + QStringLiteral(" GB");
    for (const auto& [label, pattern] : patterns().qualityTags)
        if (pattern.match(text).hasMatch())
            parsed.tags.append(label);
    if (parsed.tags.contains(QStringLiteral("4K"))) {
        parsed.tags.removeAll(QStringLiteral("2K"));
        parsed.tags.removeAll(QStringLiteral("1080P"));
    }

    const QString title = cleanTitle(text);
    // The hyphen test reads the untouched name, the others the cleaned title. Length is counted in
    // code points, so a surrogate pair counts once; 24 pass, 25 do not.
    parsed.isCleanTitle = !title.isEmpty() && !patterns().hyphenatedHan.match(name).hasMatch() &&
                          !patterns().onlyDigits.match(title).hasMatch() && title.toUcs4().size() < 25;
    parsed.title = parsed.isCleanTitle ? title : name;
    return parsed;
}

EpisodeLabel formatEpisodeLabel(const QString& fileName, const QString& fallbackTitle) {
    const QString name = QString(fileName).remove(patterns().fileExtension);
    // In "Some.Show.S01E03.1080p.mkv" the match starts at the dot before S01, so the label is
    // "Some Show S01E03"; what follows the number is dropped.
    if (const auto match = patterns().seasonEpisode.match(name); match.hasMatch()) {
        const QString head = name.left(match.capturedStart()).replace('.', ' ').remove(patterns().labelEdges);
        const std::optional<int> season = numberIn(match, 2);
        // Group 3 is part of every match and at most three digits long, so it can be dereferenced;
        // the season cannot.
        const QString number =
            (season ? 'S' + twoDigits(*season) : QString()) + 'E' + twoDigits(*numberIn(match, 3));
        return {!head.isEmpty(), (head + ' ' + number).trimmed()};
    }
    if (const auto match = patterns().episodeNumber.match(name); match.hasMatch()) {
        const QString head = parseMediaTitle(name.left(match.capturedStart())).title;
        // Both arguments go in at once, so a "%2" inside the head is not taken for a placeholder.
        return {!head.isEmpty(), QStringLiteral("%1 第%2话").arg(head, twoDigits(*numberIn(match)))};
    }
    if (fallbackTitle.isEmpty())
        return {false, name};
    // The label is then the folder's title alone, without a number.
    const ParsedMediaTitle fallback = parseMediaTitle(fallbackTitle);
    return {fallback.isCleanTitle, fallback.title};
}

VersionTags describeVersionTags(const QString& fileName) {
    static const QRegularExpression fourK("2160[pP]|4K"), fullHd("1080[pP]"),
        h265("H\\.?265|x265|HEVC", QRegularExpression::CaseInsensitiveOption),
        h264("H\\.?264|x264", QRegularExpression::CaseInsensitiveOption),
        twoSounds(QStringLiteral("2Audio|双音轨"));
    const auto has = [&fileName](const QRegularExpression& pattern) {
        return pattern.match(fileName).hasMatch();
    };
    const QString language = firstOf(
        {{"国语", "国语"}, {"粤语", "粤语"}, {"英语", "英语"}, {"日语", "日语"}, {"国粤", "国粤"}}, fileName);
    const QString resolution = has(fourK) ? "4K" : has(fullHd) ? "1080P" : "";
    const QString source = firstOf(
        {{"REMUX", "REMUX"}, {"BluRay", "蓝光"}, {"Blu-ray", "蓝光"}, {"WEB-DL", "WEB-DL"}}, fileName);
    const QString sound =
        firstOf({{"Atmos", "全景声"}, {"DDP5.1", "DDP5.1"}, {"TrueHD", "TrueHD"}, {"DTS", "DTS"}}, fileName);

    VersionTags version;
    version.tags = {source,
                    has(h265)   ? "H.265"
                    : has(h264) ? "H.264"
                                : "",
                    sound, has(twoSounds) ? QStringLiteral("双音轨") : QString()};
    // A null and an empty QString compare equal, so this drops both what firstOf did not find and
    // the "" above.
    version.tags.removeAll(QString());
    // "Show.2160p.国语.HEVC.mkv" gives "4K 国语" here and the tag "H.265". A source used as the label
    // stays among the tags.
    QStringList label{resolution, language};
    label.removeAll(QString());
    version.label = !label.isEmpty()    ? label.join(' ')
                    : !source.isEmpty() ? source
                                        : QStringLiteral("原文件");
    return version;
}

SeasonEpisode parseSeasonEpisode(const QString& fileName) {
    const QString name = QString(fileName).remove(patterns().fileExtension);
    // Only this form can tell a season; "第5话" leaves it empty.
    if (const auto match = patterns().seasonEpisode.match(name); match.hasMatch())
        return {numberIn(match, 2), numberIn(match, 3)};
    return {{}, numberIn(patterns().episodeNumber.match(name))};
}

NumberedName numberedName(const QString& fileName) { return {parseSeasonEpisode(fileName), fileName}; }

int compareEpisodes(const NumberedName& one, const NumberedName& other) {
    const SeasonEpisode& first = one.number;
    const SeasonEpisode& second = other.number;
    // A missing season counts as 0, so "E05" sorts before "S01E01".
    if (const int seasons = first.season.value_or(0) - second.season.value_or(0))
        return seasons;
    if (first.episode && second.episode && first.episode != second.episode)
        return *first.episode - *second.episode;
    // Exactly one has an episode here, and it goes first within the season. Equal or absent
    // episodes fall through to the names.
    if (first.episode.has_value() != second.episode.has_value())
        return first.episode ? -1 : 1;
    return naturalCompare(one.name, other.name);
}
