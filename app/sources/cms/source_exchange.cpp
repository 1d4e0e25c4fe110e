/*
 * Turns shared text into source records and back, and edits the query of source addresses.
 * importedSources rebuilds records through SearchSource::newRecord, while exportDocument writes
 * them out as they are under "sources", the key that the import looks for. buildSourceTestUrl
 * rests on withParameters; both split the query by hand, so that parameters which stay keep their
 * spelling.
 */
#include "app/sources/cms/source_exchange.h"

#include "platform/async/failure.h"
#include "platform/text/indented_json.h"
#include "platform/text/url_text.h"

#include <algorithm>

namespace {

const QString nothingFound = QStringLiteral("导入失败：未找到有效的订阅源");

QString parameterName(const QString& parameter) { return parameter.section('=', 0, 0); }

bool hasText(const Json& record, const char* key) { return !textAt(record, key).trimmed().isEmpty(); }

} // namespace

bool isWebLink(const QString& text) { return !urlOrigin(text).isEmpty(); }

std::vector<Json> importedSources(const QString& text) {
    const std::optional<Json> document = parseJson(text);
    if (!document)
        throw Failure(QStringLiteral("解析JSON失败：内容不是有效的 JSON"));
    // An object without "sources" stays the candidate itself, is no array, and so ends in
    // nothingFound.
    const bool isNamed = document->is_object() && document->contains("sources");
    const Json& candidates = isNamed ? document->at("sources") : *document;
    if (isNamed && !candidates.is_array())
        throw Failure(QStringLiteral("解析JSON失败：sources 不是一个列表"));
    std::vector<Json> records;
    if (candidates.is_array())
        for (const Json& candidate : candidates)
            if (hasText(candidate, "name") && hasText(candidate, "url"))
                records.push_back(SearchSource::newRecord(textAt(candidate, "name"), textAt(candidate, "url"),
                                                          flagAt(candidate, "use_proxy", true)));
    if (records.empty())
        throw Failure(nothingFound);
    return records;
}

QString exportDocument(const std::vector<SearchSource>& sources, const QDateTime& now) {
    Json records = Json::array();
    for (const SearchSource& source : sources)
        records.push_back(source.record);
    const Json document{{"sources", std::move(records)},
                        {"exported_at", now.toString(Qt::ISODateWithMs)},
                        {"app", "Kivora"},
                        {"version", "1.0"}};
    return indentedJson(document);
}

// Removes the old values of the given names before it appends the new ones, so two given pairs
// with one name both stay. vod?key=1&pg=7#x with pg=2 drops #x and pg=7 and gives vod?key=1&pg=2.
QString withParameters(const QString& address, const std::vector<std::pair<QString, QString>>& parameters) {
    const QString plain = address.section('#', 0, 0);
    QStringList query = plain.section('?', 1).split('&', Qt::SkipEmptyParts);
    for (const auto& [name, value] : parameters)
        query.removeIf([&name = name](const QString& old) { return parameterName(old) == name; });
    for (const auto& [name, value] : parameters)
        query.append(name + '=' + queryComponent(value));
    return plain.section('?', 0, 0) + '?' + query.join('&');
}

QString buildSourceTestUrl(const QString& address) {
    const QStringList query = address.section('#', 0, 0).section('?', 1).split('&');
    // A bare ac without = counts too, since parameterName then returns the whole parameter.
    const bool isTold = std::ranges::find(query, QStringLiteral("ac"), parameterName) != query.end();
    return isTold ? address : withParameters(address, {{"ac", "list"}});
}
