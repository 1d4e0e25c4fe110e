#include "app/admin/activities/dynamic_ui_document.h"

#include "platform/async/failure.h"
#include "platform/text/indented_json.h"
#include "platform/text/url_text.h"

QString dynamicUiPath(const QString& key) {
    if (key == "." || key == "..")
        throw Failure(QStringLiteral("配置Key不能是 . 或 .."));
    return "/api/dynamic_ui/" + pathSegment(key);
}

QString newDynamicUiDocument() {
    const Json title{{"zh", "邀请好友一起看"}, {"en", "Watch with your friends"}};
    const Json subtitle{{"zh", "点开看看怎么参加"}, {"en", "See how to take part"}};
    const Json banner{{"type", "banner"},     {"title", title},
                      {"subtitle", subtitle}, {"image", "https://example.com/banner.jpg"},
                      {"dismissible", true},  {"action", {{"type", "page"}, {"key", "promotion_rewards"}}}};
    return indentedJson({{"blocks", Json::array({banner})}});
}

Json readWrittenJson(const QString& text) {
    const QByteArray utf8 = text.toUtf8();
    try {
        const Json json = Json::parse(utf8.begin(), utf8.end());
        if (parseJson(utf8))
            return json;
    } catch (const Json::parse_error& error) {
        const qsizetype line = utf8.left(qsizetype(error.byte) - 1).count('\n');
        throw Failure(QStringLiteral("第 %1 行附近无法解析: %2")
                          .arg(line + 1)
                          .arg(text.section('\n', line, line).trimmed().left(40)));
    }
    throw Failure(QStringLiteral("嵌套太深"));
}

Json namedDynamicUiDocument(Json document, const QString& name, const QString& description) {
    if (!document.is_object())
        throw Failure(QStringLiteral("JSON最外层必须是一个对象"));
    Json meta = objectAt(document, "_meta");
    meta["name"] = name;
    meta["description"] = description;
    document["_meta"] = std::move(meta);
    return document;
}
