/*
 * Turns records of any source into items with type, keys and times filled in, and compares such
 * items. `fromJson` derives in a fixed order: the type first, from it the content key, and from
 * both the group key and the progress key. A record that is complete already skips all this. The
 * record is kept as a whole, so fields that play no part here survive.
 */
#include "app/library/library_item.h"

#include "platform/text/date_text.h"
#include "platform/text/text_form.h"

namespace {

QString trimmedAt(const Json& record, const char* key, const QString& fallback = {}) {
    return trimmedTextOrNull(valueAt(record, key)).value_or(fallback);
}

// Cuts out the first occurrence, wherever it stands, and returns the address unchanged if there is
// none.
QString without(QString address, const char* prefix) {
    const QLatin1String text(prefix);
    const qsizetype at = address.indexOf(text);
    return at < 0 ? address : address.remove(at, text.size());
}

// `updatedAt` counts only where `viewTime` is null. A time that cannot be read gives `now`.
QDateTime timeOf(const Json& record, const QDateTime& now) {
    const Json& viewed = valueAt(record, "viewTime");
    return tryParseDateTime(textForm(viewed.is_null() ? valueAt(record, "updatedAt") : viewed)).value_or(now);
}

/// As `fromJson` left it, so that there is nothing to derive. Big lists are read like this.
bool isComplete(const Json& record) {
    for (const char* key : {"sourceType", "contentKey", "groupKey", "progressKey", "viewTime"}) {
        const Json& value = valueAt(record, key);
        if (!value.is_string() || value.get_ref<const std::string&>().empty())
            return false;
    }
    // `fromJson` writes the same text to both times, so a difference means that somebody changed
    // one of them since. A time that cannot be read also sends the record through the full way.
    return valueAt(record, "updatedAt") == valueAt(record, "viewTime") &&
           !sortableTime(textForm(valueAt(record, "viewTime"))).isEmpty();
}

/// The server of a media server's item; "default" when its record does not say.
QString serverOf(const LibraryItem& item) { return trimmedAt(item.record(), "serverId", "default"); }

} // namespace

std::optional<QString> trimmedTextOrNull(const Json& value) {
    const QString text = textForm(value).trimmed();
    return text.isEmpty() ? std::nullopt : std::optional(text);
}

LibraryItem LibraryItem::fromJson(Json record, const QDateTime& now) {
    if (!record.is_object())
        record = Json::object();
    if (isComplete(record))
        return LibraryItem(std::move(record));
    const QString address = textForm(valueAt(record, "videoUrl"));
    const QString title = trimmedAt(record, "title");
    const QString sourceType = detectSourceType(record, address);
    QString contentKey = trimmedAt(record, "contentKey");
    if (contentKey.isEmpty())
        contentKey = buildContentKey(record, sourceType, address, title);
    QString groupKey = trimmedAt(record, "groupKey");
    if (groupKey.isEmpty())
        groupKey = buildGroupKey(record, sourceType, title, contentKey);
    const QString time = timeOf(record, now).toString(Qt::ISODateWithMs);
    const QString progressKey =
        trimmedAt(record, "progressKey", sourceType == QLatin1String("netdisk") ? contentKey : address);

    record["sourceType"] = sourceType;
    record["contentKey"] = contentKey;
    record["groupKey"] = groupKey;
    record["progressKey"] = progressKey;
    record["viewTime"] = time;
    record["updatedAt"] = time;
    return LibraryItem(std::move(record));
}

QString LibraryItem::detectSourceType(const Json& record, const QString& address) {
    if (const auto type = trimmedTextOrNull(valueAt(record, "sourceType")))
        return *type;
    for (const char* type : {"emby", "quark", "anime", "netdisk", "room"})
        if (address.startsWith(QLatin1String(type) + QLatin1String("://")))
            return QLatin1String(type);
    return QStringLiteral("video");
}

QString LibraryItem::buildContentKey(const Json& record, const QString& sourceType, const QString& address,
                                     const QString& title) {
    const auto key = [&record](const QString& type, const QString& source, const char* id,
                               const QString& fallback) {
        return type + ':' + source + ':' + trimmedAt(record, id, fallback);
    };
    if (sourceType == QLatin1String("emby"))
        return key(sourceType, trimmedAt(record, "serverId", "default"), "itemId",
                   without(address, "emby://"));
    if (sourceType == QLatin1String("quark"))
        return "quark:" + without(address, "quark://personal/");
    if (sourceType == QLatin1String("anime"))
        return key(sourceType, trimmedAt(record, "pluginName"), "initialUrl", address);
    if (sourceType == QLatin1String("netdisk"))
        return key(sourceType, trimmedAt(record, "provider"), "fileId", without(address, "netdisk://"));
    if (sourceType == QLatin1String("room"))
        return "room:" + trimmedAt(record, "roomCode", without(address, "room://"));
    // Without an address only the title is left to tell videos apart.
    return "video:" + (address.isEmpty() ? title : address);
}

// Episodes with different addresses but one title share a group; for anime the plugin has to be
// the same too. Without a title, or for the other types, the item's content key serves as its
// group.
QString LibraryItem::buildGroupKey(const Json& record, const QString& sourceType, const QString& title,
                                   const QString& contentKey) {
    if (!title.isEmpty() && sourceType == QLatin1String("anime"))
        return "anime:" + trimmedAt(record, "pluginName") + ':' + title;
    if (!title.isEmpty() && sourceType == QLatin1String("video"))
        return "video:" + title;
    return contentKey;
}

QString LibraryItem::text(const char* key) const { return textForm(valueAt(*record_, key)); }

QString LibraryItem::updatedAt() const { return sortableTime(text("updatedAt")); }

bool LibraryItem::hasExpiringLink() const {
    const QString address = videoUrl();
    if (sourceType() != QLatin1String("video") || !address.startsWith(QLatin1String("http")))
        return false;
    // The names are looked for anywhere in the address and in either case, so X-Amz-Signature
    // counts as well.
    for (const char* sign : {"expires=", "x-amz-", "deadline=", "sign="})
        if (address.contains(QLatin1String(sign), Qt::CaseInsensitive))
            return true;
    return false;
}

bool LibraryItem::isSameAs(const LibraryItem& other) const {
    if (contentKey() == other.contentKey())
        return true;
    const QString address = videoUrl();
    if (address.isEmpty() || address != other.videoUrl())
        return false;
    const QString server = serverOf(*this);
    const QString otherServer = serverOf(other);
    return !address.startsWith(QLatin1String("emby://")) || server == otherServer ||
           server == QLatin1String("default") || otherServer == QLatin1String("default");
}
