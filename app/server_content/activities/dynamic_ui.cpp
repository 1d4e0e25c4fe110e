/*
 * Turns JSON from the service into typed texts, actions, buttons, blocks and a whole
 * configuration. DynamicUiConfig::fromJson starts it, and each type reads its own parts through
 * the small parsers at the top. A part that cannot be used becomes nullopt, and the list or block
 * around it goes on without it. Nothing here throws on purpose or keeps state between calls, so
 * the same JSON can be read again, as from a stored copy.
 */
#include "app/server_content/activities/dynamic_ui.h"

#include "platform/text/date_text.h"
#include "platform/text/text_form.h"
#include "platform/text/url_text.h"

#include <QCryptographicHash>
#include <QRegularExpression>

namespace {

const QStringList blockTypes{"banner",  "card",   "text",    "image", "buttons",
                             "bullets", "notice", "divider", "spacer"};
const QStringList inAppTargetKeys{"checkin",     "couple",     "bangumi", "favorites", "history",
                                  "promotion",   "invite",     "ranking", "reviews",   "annual_report",
                                  "watch_stats", "screenings", "settings"};

/// The first of these members that is there, usable or not.
const Json& firstOf(const Json& record, std::initializer_list<const char*> keys) {
    // Static because a reference to it is returned, which must stay valid after the call.
    static const Json none;
    // Only null moves on to the next key. With {"label": "", "text": "Go"} the empty label is
    // taken, and the button that asked for it is dropped.
    for (const char* key : keys)
        if (const Json& value = valueAt(record, key); !value.is_null())
            return value;
    return none;
}

/// What can be shown of a value.
std::optional<QString> dynamicUiTextOf(const Json& value) {
    // Numbers become text too, so an id may be 7 or "7". Booleans, lists and objects give none, as
    // does text of blanks alone.
    const QString text = value.is_string() || value.is_number() ? textForm(value).trimmed() : QString();
    return text.isEmpty() ? std::nullopt : std::optional(text);
}

// The comparison is exact, so "Banner" is not "banner" and gets the fallback.
QString oneOf(const Json& value, const QStringList& words, const QString& fallback) {
    const QString word = textForm(value);
    return words.contains(word) ? word : fallback;
}

/// A size on screen.
std::optional<double> parseNumber(const Json& value) {
    bool isNumber = value.is_number();
    const double number = isNumber
                              ? value.get<double>()
                              : (value.is_string() ? value.get<QString>() : QString()).toDouble(&isNumber);
    // What is drawn larger than any screen may never end.
    return isNumber && number >= 0 && number <= 10'000 ? std::optional(number) : std::nullopt;
}

std::optional<QString> parseTabIndex(const Json& value) {
    const QString tab = textForm(value).trimmed().toLower();
    // The place in this array is the tab's number: " Room " is trimmed and lowered to "room",
    // found in the first list, and gives "0".
    const QStringList names[] = {{"0", "watch", "room"}, {"1", "source"}, {"2", "me"}};
    for (int index = 0; index < 3; ++index)
        if (names[index].contains(tab))
            return QString::number(index);
    return std::nullopt;
}

std::optional<QString> matching(const std::optional<QString>& text, const QRegularExpression& pattern) {
    return text && pattern.match(*text).hasMatch() ? text : std::nullopt;
}

// Needs T::fromJson to return an optional. Unusable items are skipped and the others keep their
// order; anything but an array gives an empty list.
template <class T> QList<T> listOf(const Json& list) {
    QList<T> items;
    if (list.is_array())
        for (const Json& value : list)
            if (auto item = T::fromJson(value))
                items.append(std::move(*item));
    return items;
}

DynamicUiTextStyle styleFrom(const Json& value) {
    const QStringList boldWeights{"bold", "w700", "700"};
    return {.fontSize = parseNumber(valueAt(value, "fontSize")),
            .color = parseHexColor(valueAt(value, "color")),
            .bold = valueAt(value, "bold") == Json(true) ||
                    boldWeights.contains(textForm(valueAt(value, "fontWeight"))),
            .align = oneOf(valueAt(value, "align"), {"left", "center", "right", "justify"}, {})};
}

/// The same moment gives the same text, however it was written.
QString revisionOf(const Json& meta, const Json& data) {
    // Three sources, the best first: the time of the last update, a revision that the service
    // names, and at last a hash of the data, which changes with the content even when the service
    // says nothing of it.
    if (const auto updatedAt = tryParseDateTime(textAt(meta, "updated_at")))
        return updatedAt->toString("yyyy-MM-ddTHH:mm:ss.zzz") + (updatedAt->timeSpec() == Qt::UTC ? "Z" : "");
    if (const Json& revision = valueAt(meta, "revision"); !revision.is_null())
        return textForm(revision);
    return QCryptographicHash::hash(jsonBytes(data), QCryptographicHash::Sha1).toHex();
}

} // namespace

std::optional<DynamicUiText> DynamicUiText::fromJson(const Json& value) {
    // In an object one readable language is enough; the choice among them waits until
    // localizedValue(), so the language can change without parsing again.
    const auto isReadable = [](const Json& text) { return dynamicUiTextOf(text).has_value(); };
    const bool isThere =
        value.is_object() ? std::any_of(value.begin(), value.end(), isReadable) : isReadable(value);
    return isThere ? std::optional(DynamicUiText(value)) : std::nullopt;
}

QString DynamicUiText::localizedValue(const QString& language) const {
    if (!value_.is_object())
        return textForm(value_);
    const auto written = [](const Json& text) {
        return text.is_string() && !text.get<QString>().trimmed().isEmpty();
    };
    const QString country = language == QLatin1String("zh") ? "zh_CN" : "en_US";
    // For "en" the order is en, en_US, zh, and en once more, which does no harm. A blank text
    // counts as missing, so {"en": " ", "zh": "你好"} gives "你好".
    for (const QString& key : {language, country, QStringLiteral("zh"), QStringLiteral("en")})
        if (const Json& text = valueAt(value_, key.toUtf8()); written(text))
            return text.get<QString>();
    // None of the known keys has text, so a language such as "ja" is better than an empty place.
    const auto any = std::find_if(value_.begin(), value_.end(), written);
    return any == value_.end() ? QString() : any->get<QString>();
}

std::optional<DynamicUiAction> DynamicUiAction::fromJson(const Json& value) {
    using Type = DynamicUiActionType;
    // \A and \z hold the whole text; "$" would also let a line break at the end pass.
    static const QRegularExpression roomCode("\\A[A-Za-z0-9]{4,32}\\z");
    const auto textOf = [&value](std::initializer_list<const char*> keys) {
        return dynamicUiTextOf(firstOf(value, keys));
    };
    // An action whose argument is missing or refused is no action at all. That in turn drops a
    // button, while a block stays and merely loses its tap.
    const auto with = [](Type type, std::optional<QString> argument) {
        return argument ? std::optional(DynamicUiAction{type, *argument}) : std::nullopt;
    };
    // A bare string is short for an action of type "url".
    if (value.is_string())
        return with(Type::url, acceptedLinkUrl(value));
    const QString type = textForm(valueAt(value, "type"));
    if (type == "url")
        return with(Type::url, acceptedLinkUrl(valueAt(value, "url")));
    if (type == "copy" || type == "share")
        return with(type == "copy" ? Type::copy : Type::share, textOf({"text"}));
    if (type == "page") {
        const auto key = textOf({"key", "page"});
        return with(Type::page, key && isPageKey(*key) ? key : std::nullopt);
    }
    if (type == "room")
        return with(Type::room, matching(textOf({"code", "room", "room_code"}), roomCode));
    if (type == "native" || type == "app") {
        const auto key = textOf({"key", "page", "target"});
        return with(Type::native, key && inAppTargetKeys.contains(*key) ? key : std::nullopt);
    }
    if (type == "search") {
        // An empty keyword is allowed here, unlike the other arguments: the search then opens
        // without one. More than 80 characters refuse the action instead of cutting the word.
        const QString keyword = textOf({"keyword", "q"}).value_or(QString());
        return with(Type::search, keyword.size() <= 80 ? std::optional(keyword) : std::nullopt);
    }
    if (type == "tab")
        return with(Type::tab, parseTabIndex(firstOf(value, {"tab", "index", "target"})));
    // These need no argument, so the type alone makes them valid.
    const std::pair<const char*, Type> plain[] = {{"reviews", Type::reviews},
                                                  {"create_room", Type::createRoom},
                                                  {"close", Type::close},
                                                  {"dismiss", Type::dismiss}};
    for (const auto& [name, plainType] : plain)
        if (type == QLatin1String(name))
            return DynamicUiAction{plainType, {}};
    return std::nullopt;
}

std::optional<DynamicUiButton> DynamicUiButton::fromJson(const Json& value) {
    auto label = DynamicUiText::fromJson(firstOf(value, {"label", "text"}));
    auto action = DynamicUiAction::fromJson(valueAt(value, "action"));
    // Both are required: a button without words or without effect is left out of its block.
    if (!label || !action)
        return std::nullopt;
    return DynamicUiButton{*label, *action,
                           oneOf(valueAt(value, "style"), {"tonal", "outlined", "text"}, "filled")};
}

std::optional<DynamicUiBlock> DynamicUiBlock::fromJson(const Json& value) {
    const auto textAtKey = [&value](std::initializer_list<const char*> keys) {
        return DynamicUiText::fromJson(firstOf(value, keys));
    };
    DynamicUiBlock block;
    // An unknown type becomes empty, and isKept below then drops the block. So a newer kind of
    // block disappears without disturbing its neighbours.
    block.type = oneOf(valueAt(value, "type"), blockTypes, {});
    block.id = dynamicUiTextOf(valueAt(value, "id"));
    block.badge = textAtKey({"badge"});
    block.title = textAtKey({"title"});
    block.subtitle = textAtKey({"subtitle"});
    block.body = textAtKey({"body", "text"});
    block.caption = textAtKey({"caption"});
    block.image = acceptedLinkUrl(valueAt(value, "image"));
    block.background = parseHexColor(firstOf(value, {"background", "color"}));
    block.foreground = parseHexColor(valueAt(value, "foreground"));
    block.height = parseNumber(valueAt(value, "height"));
    block.dismissible = valueAt(value, "dismissible") == Json(true);
    block.action = DynamicUiAction::fromJson(valueAt(value, "action"));
    block.buttons = listOf<DynamicUiButton>(valueAt(value, "buttons"));
    block.bullets = listOf<DynamicUiText>(valueAt(value, "bullets"));
    block.style = styleFrom(valueAt(value, "style"));
    block.tone = oneOf(valueAt(value, "tone"), {"warning", "success"}, "info");
    // Divider and spacer stand without content. An image block needs an accepted address, so a
    // caption alone does not keep it; the other types need something that hasContent() counts.
    const bool isKept =
        block.type == "divider" || block.type == "spacer" ||
        (block.type == "image" ? block.image.has_value() : !block.type.isEmpty() && block.hasContent());
    return isKept ? std::optional(block) : std::nullopt;
}

bool DynamicUiBlock::hasContent() const {
    // An action, a colour or a height does not count, since none of them gives the reader anything
    // to see by itself.
    return badge || title || subtitle || body || caption || image || !buttons.isEmpty() || !bullets.isEmpty();
}

std::optional<DynamicUiConfig> DynamicUiConfig::fromJson(const Json& data, const QString& key,
                                                         const Json& replyMeta) {
    if (!data.is_object())
        return std::nullopt;
    // A copy, because the reply's members are merged into it. With "enabled" true in _meta and
    // false in the reply's meta, the configuration is offline.
    Json meta = objectAt(data, "_meta");
    if (replyMeta.is_object())
        meta.update(replyMeta);
    DynamicUiConfig config;
    config.name =
        dynamicUiTextOf(firstOf(meta, {"name", "config_name"})).value_or(QStringLiteral("动态UI配置-") + key);
    // Only a literal false takes it offline; a missing member leaves it on.
    config.enabled = valueAt(meta, "enabled") != Json(false);
    config.title = DynamicUiText::fromJson(valueAt(data, "title"));
    const Json& blocks = valueAt(data, "blocks");
    // Data without a list of blocks is read as a single block itself: {"type": "banner", "title":
    // "Hi"} gives one banner, and "Hi" is the page's title as well.
    config.blocks = listOf<DynamicUiBlock>(blocks.is_array() ? blocks : Json::array({data}));
    config.revision = revisionOf(meta, data);
    return config;
}

const DynamicUiBlock* DynamicUiConfig::firstBannerOrCard() const {
    // The pointer leads into blocks, so it is good only while this configuration lives and its
    // list is unchanged.
    for (const DynamicUiBlock& block : blocks)
        if (block.type == "banner" || block.type == "card")
            return &block;
    return nullptr;
}

std::optional<QColor> parseHexColor(const Json& value) {
    if (!value.is_string())
        return std::nullopt;
    QString digits = value.get<QString>().trimmed();
    if (digits.startsWith('#'))
        digits.remove(0, 1);
    else if (digits.startsWith(QLatin1String("0x"), Qt::CaseInsensitive))
        digits.remove(0, 2);
    // Six digits get full opacity: "#FF8800" becomes FFFF8800. With eight, the opacity comes
    // first, so "0x80FF0000" is a half transparent red. Short forms such as "#F80" fail the check
    // below.
    if (digits.size() == 6)
        digits.prepend("FF");
    static const QRegularExpression hex("\\A[0-9A-Fa-f]{8}\\z");
    return hex.match(digits).hasMatch() ? std::optional(QColor::fromRgba(digits.toUInt(nullptr, 16)))
                                        : std::nullopt;
}

std::optional<QString> acceptedLinkUrl(const Json& value) {
    const QString address = resolveUrl({}, dynamicUiTextOf(value).value_or(QString()));
    const QString host = urlHost(address);
    // Without a host nothing passes, whatever the scheme.
    const bool isAccepted =
        !host.isEmpty() && (address.startsWith(QLatin1String("https:")) || isLoopbackHost(host));
    return isAccepted ? std::optional(address) : std::nullopt;
}

bool isPageKey(const QString& key) {
    // Dots are allowed within a key, so "." and ".." match the pattern and must be refused by
    // name, as they mean directories in a path. "a..b" is fine, since no slash can occur.
    static const QRegularExpression pattern("\\A[A-Za-z0-9_.-]{1,120}\\z");
    return pattern.match(key).hasMatch() && key != "." && key != "..";
}
