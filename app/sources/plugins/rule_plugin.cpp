/*
 * Converts a rule from and to JSON by way of one table, makes links whole and derives the file
 * name of a rule. Reading and writing walk the same table, so a key added there works in both
 * directions, and a key that is not in it is dropped on reading and missing from the saved file.
 * What does not fit is refused with a Failure that names the key.
 */
#include "app/sources/plugins/rule_plugin.h"

#include "platform/async/failure.h"
#include "platform/text/url_text.h"

#include <QRegularExpression>

#include <variant>

namespace {

// The kind of member also decides which JSON type is accepted. An entry for a bool must give a
// bool in ifMissing, because fromJson() takes it from there unchecked by any test of its own; a
// text without one is required.
struct Key {
    const char* name;
    std::variant<QString RulePlugin::*, bool RulePlugin::*> member;
    /// What a rule without it has; one that lacks a text without such is refused.
    std::variant<std::monostate, const char*, bool> ifMissing = {};
};

// For rules read from JSON these defaults win over the initialisers in the struct: useWebview is
// true in a fresh RulePlugin, but false in one whose file lacks it.
const Key keys[] = {
    {"api", &RulePlugin::api},
    {"type", &RulePlugin::type},
    {"name", &RulePlugin::name},
    {"displayName", &RulePlugin::displayName, ""},
    {"version", &RulePlugin::version},
    {"muliSources", &RulePlugin::muliSources, true},
    {"useWebview", &RulePlugin::useWebview, false},
    {"useNativePlayer", &RulePlugin::useNativePlayer, true},
    {"usePost", &RulePlugin::usePost, false},
    {"useLegacyParser", &RulePlugin::useLegacyParser, false},
    {"noChapter", &RulePlugin::noChapter, false},
    {"userAgent", &RulePlugin::userAgent, ""},
    {"baseURL", &RulePlugin::baseURL},
    {"searchURL", &RulePlugin::searchURL},
    {"searchList", &RulePlugin::searchList},
    {"searchName", &RulePlugin::searchName},
    {"searchResult", &RulePlugin::searchResult},
    {"chapterRoads", &RulePlugin::chapterRoads},
    {"chapterResult", &RulePlugin::chapterResult},
    {"referer", &RulePlugin::referer, ""},
};

[[noreturn]] void refuse(const char* key) {
    throw Failure(QStringLiteral("规则无效: %1").arg(QLatin1String(key)));
}

bool isWebAddress(const QString& text) {
    return text.startsWith(QLatin1String("http://"), Qt::CaseInsensitive) ||
           text.startsWith(QLatin1String("https://"), Qt::CaseInsensitive);
}

} // namespace

RulePlugin RulePlugin::fromJson(const Json& json) {
    RulePlugin rule;
    for (const Key& key : keys) {
        const Json& value = valueAt(json, key.name);
        if (const auto* text = std::get_if<QString RulePlugin::*>(&key.member)) {
            if (value.is_string())
                rule.** text = value.get<QString>();
            else if (value.is_null() && std::holds_alternative<const char*>(key.ifMissing))
                rule.** text = QLatin1String(std::get<const char*>(key.ifMissing));
            else
                refuse(key.name);
        } else {
            bool& isOn = rule.*std::get<bool RulePlugin::*>(key.member);
            if (!value.is_boolean() && !value.is_null())
                refuse(key.name);
            isOn = value.is_null() ? std::get<bool>(key.ifMissing) : value.get<bool>();
        }
    }
    // Applies to a missing or null value. One given as "" stays empty, and title() falls back to
    // the name.
    if (valueAt(json, "displayName").is_null())
        rule.displayName = rule.name;
    return rule;
}

Json RulePlugin::toJson() const {
    Json json = Json::object();
    for (const Key& key : keys)
        std::visit([&](auto member) { json[key.name] = this->*member; }, key.member);
    return json;
}

QString RulePlugin::addressOf(const QString& link) const {
    const bool isSecure = baseURL.startsWith(QLatin1String("https://"), Qt::CaseInsensitive);
    QString address = link.trimmed();
    // Tested before the single slash below, which would also match "//host/1" and join it to the
    // site's own address.
    if (address.startsWith(QLatin1String("//"))) {
        address.prepend(isSecure ? QLatin1String("https:") : QLatin1String("http:"));
    } else if (!isWebAddress(address)) {
        // Keeps the slash between the two from being doubled or lost: "base/" with "/v/1" and
        // "base" with "v/1" both give "base/v/1".
        const bool hasSlash = baseURL.endsWith(u'/');
        address = address.startsWith(u'/') ? baseURL.chopped(hasSlash ? 1 : 0) + address
                                           : baseURL + (hasSlash ? "" : "/") + address;
    }
    // Catches what is still no address: with an empty baseURL, "v/1" has become "/v/1", which has
    // no host.
    const QString resolved = resolveUrl({}, address);
    if (resolved.isEmpty())
        throw Failure(QStringLiteral("无效的地址: ") + link);
    return resolved;
}

QString ruleFileName(const QString& pluginName) {
    // Dots and spaces may stand inside but not at the ends, so "湖畔 v1.2" passes while ".." and
    // "a." do not.
    static const QRegularExpression plain(R"re(^(?![. ])[^/\\:*?"<>|\x{0}-\x{1f}\x{7f}]{1,80}(?<![. ])$)re");
    // Windows reserves these names in any case and with any extension: "nul" and "NUL.txt" are
    // refused, "null" is not.
    static const QRegularExpression device("^(con|prn|aux|nul|com\\d|lpt\\d)(\\.|$)",
                                           QRegularExpression::CaseInsensitiveOption);
    if (!plain.match(pluginName).hasMatch() || device.match(pluginName).hasMatch())
        throw Failure(QStringLiteral("插件名称不能用作文件名: ") + pluginName);
    return pluginName + QStringLiteral(".json");
}
