#include "app/sources/cms/cms_search.h"

#include "app/library/library_item.h"

#include <array>

namespace {

[[noreturn]] void refuseSearch() { throw Failure(QStringLiteral("搜索结果格式错误")); }

/// The first of these members that is there, written as text.
template <class... Key> QString formOf(const Json& record, const Key*... keys) {
    for (const char* key : {keys...})
        if (const Json& value = valueAt(record, key); !value.is_null())
            return trimmedTextOrNull(value).value_or(QString());
    return {};
}

CmsSearchResult resultOf(const Json& record) {
    if (!record.is_object())
        refuseSearch();
    const CmsResultFacts facts{.title = formOf(record, "vod_name", "name"),
                               .subtitle = formOf(record, "vod_sub"),
                               .type = formOf(record, "vod_class", "type_name"),
                               .tag = formOf(record, "vod_tag"),
                               .actors = formOf(record, "vod_actor"),
                               .director = formOf(record, "vod_director"),
                               .area = formOf(record, "vod_area"),
                               .language = formOf(record, "vod_lang"),
                               .year = formOf(record, "vod_year"),
                               .remarks = formOf(record, "vod_remarks"),
                               .synopsis = withoutMarkup(formOf(record, "vod_blurb"))};
    CmsSearchResult result;
    result.id = formOf(record, "vod_id", "id");
    result.title = facts.title;
    result.subtitle = facts.subtitle;
    result.type = facts.type;
    result.poster = formOf(record, "vod_pic", "pic", "vod_pic_src");
    result.playList = formOf(record, "vod_play_url", "play_url") + '#';
    result.details = buildResultDetails(facts);
    return result;
}

void append(CmsSearchResults& results, const Json& list) {
    CmsSearchResults found;
    for (const Json& record : list)
        found.push_back(resultOf(record));
    std::ranges::move(found, std::back_inserter(results));
}

} // namespace

void appendDirectResults(CmsSearchResults& results, const Json& reply) {
    const Json& list = valueAt(reply, "list");
    if (intAt(reply, "code") != 1 || !list.is_array())
        refuseSearch();
    for (const Json& record : list)
        for (const char* key : {"vod_name", "vod_class", "vod_pic", "vod_sub"})
            if (const Json& value = valueAt(record, key); !value.is_null() && !value.is_string())
                refuseSearch();
    append(results, list);
}

void appendProxyResults(CmsSearchResults& results, const Json& data) {
    if (!data.is_object())
        refuseSearch();
    append(results, listAt(data, "list"));
}

QString buildResultDetails(const CmsResultFacts& facts) {
    QString details = QStringLiteral("标题: %1\n").arg(facts.title);
    if (!facts.subtitle.isEmpty())
        details += QStringLiteral("副标题: %1\n").arg(facts.subtitle);
    const std::pair<const char*, const QString&> lines[] = {
        {"类型", facts.type}, {"标签", facts.tag},      {"演员", facts.actors}, {"导演", facts.director},
        {"地区", facts.area}, {"语言", facts.language}, {"年份", facts.year},   {"更新", facts.remarks}};
    for (const auto& [label, value] : lines)
        details += '\n' + QString::fromUtf8(label) + ": " + value;
    return details + QStringLiteral("\n\n简介: ") + facts.synopsis + '\n' + QString(14, ' ');
}

QString summarizeResultDetails(const QString& details) {
    // What others wrote has no blank behind these labels.
    struct Label {
        QString name;
        bool isShown;
    };
    static const std::array labels{Label{QStringLiteral("演员:"), true}, Label{QStringLiteral("导演:"), true},
                                   Label{QStringLiteral("年份:"), false},
                                   Label{QStringLiteral("地区:"), false}};
    static const QString synopsis = QStringLiteral("简介:");
    QStringList parts;
    for (const QString& line : details.split('\n')) {
        const auto valueOf = [&line](const QString& label) {
            return QString(line).remove(line.indexOf(label), label.size()).trimmed();
        };
        const auto label = std::ranges::find_if(labels, [&line](const Label& known) {
            return line.contains(known.name) && !line.contains(known.name + ' ');
        });
        if (label != labels.end()) {
            if (const QString value = valueOf(label->name); !value.isEmpty())
                parts.append(label->isShown ? label->name + ' ' + value : value);
        } else if (line.contains(synopsis)) {
            if (const QString value = valueOf(synopsis); !value.isEmpty())
                return value;
        }
    }
    return parts.join(QStringLiteral(" · "));
}

QString CmsSearchResult::summary() const { return summarizeResultDetails(details); }

QVariantMap CmsSearchResult::record() const {
    return {{"title", title},
            {"videoUrl", playableList(playList)},
            {"imageUrl", shownPoster()},
            {"description", details},
            {"subtitle", subtitle}};
}
