#include "app/sources/cms/cms_reply.h"

#include "app/sources/cms/source_exchange.h"
#include "app/sources/cms/source_request.h"

#include <QRegularExpression>
#include <QTextDocumentFragment>

namespace {

[[noreturn]] void refuse() { throw SourceProblem(QStringLiteral("数据格式错误")); }

qint64 wholeNumber(const Json& record, const char* key, qint64 fallback = 0) {
    const Json& value = valueAt(record, key);
    if (value.is_null())
        return fallback;
    if (value.is_number_integer())
        return value.get<qint64>();
    if (!value.is_string())
        refuse();
    bool isNumber = false;
    const qint64 number = value.get<QString>().toLongLong(&isNumber);
    return isNumber ? number : fallback;
}

std::optional<QString> optionalText(const Json& record, const char* key) {
    const Json& value = valueAt(record, key);
    if (value.is_null())
        return std::nullopt;
    if (!value.is_string())
        refuse();
    return value.get<QString>();
}

QString text(const Json& record, const char* key) { return optionalText(record, key).value_or(QString()); }

Json jsonOf(const std::optional<QString>& text) { return text ? Json(*text) : Json(); }

template <class Record> std::vector<Record> records(const Json& reply, const char* key) {
    const Json& list = valueAt(reply, key);
    if (!list.is_null() && !list.is_array())
        refuse();
    std::vector<Record> records;
    records.reserve(list.size());
    for (const Json& record : list)
        records.push_back(Record::fromJson(record));
    return records;
}

template <class Record> Json jsonOf(const std::vector<Record>& records) {
    Json list = Json::array();
    for (const Record& record : records)
        list.push_back(record.toJson());
    return list;
}

/// An entry without a name is an address alone.
bool isPlayable(const QString& episode) {
    return !webAddress(episode.contains('$') ? episode.section('$', 1) : episode).isEmpty();
}

} // namespace

CmsCategory CmsCategory::fromJson(const Json& record) {
    if (!record.is_object())
        refuse();
    return {wholeNumber(record, "type_id"), wholeNumber(record, "type_pid"), text(record, "type_name")};
}

Json CmsCategory::toJson() const {
    return {{"type_id", typeId}, {"type_pid", typeParentId}, {"type_name", typeName}};
}

CmsVideo CmsVideo::fromJson(const Json& record) {
    if (!record.is_object())
        refuse();
    CmsVideo video;
    video.vodId = wholeNumber(record, "vod_id");
    video.vodName = text(record, "vod_name");
    video.typeId = wholeNumber(record, "type_id");
    video.typeName = text(record, "type_name");
    video.vodEn = text(record, "vod_en");
    video.vodTime = text(record, "vod_time");
    video.vodRemarks = text(record, "vod_remarks");
    video.vodPlayFrom = text(record, "vod_play_from");
    video.vodPic = optionalText(record, "vod_pic");
    video.vodContent = optionalText(record, "vod_content");
    video.vodPlayUrl = optionalText(record, "vod_play_url");
    video.vodBlurb = optionalText(record, "vod_blurb");
    return video;
}

Json CmsVideo::toJson() const {
    return {{"vod_id", vodId},
            {"vod_name", vodName},
            {"type_id", typeId},
            {"type_name", typeName},
            {"vod_en", vodEn},
            {"vod_time", vodTime},
            {"vod_remarks", vodRemarks},
            {"vod_play_from", vodPlayFrom},
            {"vod_pic", jsonOf(vodPic)},
            {"vod_content", jsonOf(vodContent)},
            {"vod_play_url", jsonOf(vodPlayUrl)},
            {"vod_blurb", jsonOf(vodBlurb)}};
}

QString CmsVideo::cover() const { return webAddress(vodPic.value_or(QString())); }

QVariantMap CmsVideo::record() const {
    QStringList subtitle{typeName, vodRemarks.trimmed()};
    subtitle.removeAll({});
    return {{"title", vodName},
            {"videoUrl", playableList(vodPlayUrl.value_or(QString()))},
            {"imageUrl", cover()},
            {"description", withoutMarkup(vodContent ? *vodContent : vodBlurb.value_or(QString()))},
            {"subtitle", subtitle.join(QStringLiteral(" • "))}};
}

CmsReply CmsReply::fromJson(const Json& record) {
    if (!record.is_object())
        refuse();
    CmsReply reply;
    reply.code = wholeNumber(record, "code");
    reply.msg = text(record, "msg");
    reply.page = wholeNumber(record, "page", 1);
    reply.pageCount = wholeNumber(record, "pagecount", 1);
    const Json& limit = valueAt(record, "limit");
    if (limit.is_number_integer())
        reply.limit = QString::number(limit.get<qint64>());
    else
        reply.limit = optionalText(record, "limit").value_or(reply.limit);
    reply.total = wholeNumber(record, "total");
    reply.list = records<CmsVideo>(record, "list");
    reply.classes = records<CmsCategory>(record, "class");
    return reply;
}

Json CmsReply::toJson() const {
    return {{"code", code},   {"msg", msg},     {"page", page},         {"pagecount", pageCount},
            {"limit", limit}, {"total", total}, {"list", jsonOf(list)}, {"class", jsonOf(classes)}};
}

QString withoutMarkup(const QString& story) {
    static const QRegularExpression markup(QStringLiteral("</?[a-zA-Z][^<>]*>|&#?[a-zA-Z0-9]+;"));
    return story.contains(markup) ? QTextDocumentFragment::fromHtml(story).toPlainText().trimmed() : story;
}

QString webAddress(const QString& address) {
    const QString trimmed = address.trimmed();
    return isWebLink(trimmed) ? trimmed : QString();
}

QString playableList(const QString& playList) {
    QStringList groups = playList.split(QStringLiteral("$$$"));
    // Of several groups the second is the one that is played.
    if (groups.size() > 1)
        groups.swapItemsAt(0, 1);
    QString played;
    bool isWhole = true;
    for (const QString& group : groups) {
        QStringList episodes = group.split('#', Qt::SkipEmptyParts);
        isWhole =
            episodes.removeIf([](const QString& episode) { return !isPlayable(episode); }) == 0 && isWhole;
        if (played.isEmpty())
            played = episodes.join('#');
    }
    // Favourites are known by the text as it was.
    return isWhole && !played.isEmpty() ? playList : played;
}
