#include "app/sources/live/douyin_streams.h"

#include "platform/async/failure.h"

#include <QRegularExpression>

namespace {

QString qualityName(const QString& key) {
    static const QHash<QString, QString> names{
        {"FULL_HD1", QStringLiteral("蓝光")}, {"HD1", QStringLiteral("超清")},
        {"SD1", QStringLiteral("高清")},      {"SD2", QStringLiteral("标清")},
        {"LD1", QStringLiteral("流畅")},      {"origin", QStringLiteral("原画")},
        {"uhd", QStringLiteral("4K")},        {"hd", QStringLiteral("高清")},
        {"sd", QStringLiteral("标清")},       {"ld", QStringLiteral("流畅")}};
    return names.value(key, key);
}

void addPulled(DouyinStreamMap& streams, const Json& stream) {
    for (const auto& [key, address] : objectAt(stream, "flv_pull_url").items())
        if (address.is_string())
            streams[qualityName(QString::fromStdString(key))] = QStringList{address.get<QString>()};
    for (const auto& [key, address] : objectAt(stream, "hls_pull_url_map").items())
        if (address.is_string())
            streams[qualityName(QString::fromStdString(key))].append(address.get<QString>());
}

void addFromPlayerData(DouyinStreamMap& streams, const Json& playerData) {
    const Json& pulled = valueAt(playerData, "pull_data");
    const Json addresses = parseJson(textAt(pulled, "stream_data")).value_or(Json());
    for (const Json& quality : listAt(valueAt(pulled, "options"), "qualities")) {
        const QByteArray key = textAt(quality, "sdk_key").toUtf8();
        const Json& main = valueAt(valueAt(valueAt(addresses, "data"), key.constData()), "main");
        QStringList found{textAt(main, "flv"), textAt(main, "hls")};
        found.removeAll({});
        if (!found.isEmpty())
            streams[textAt(quality, "name")] = found;
    }
}

/// The object that a script assigns after this mark, within so many characters.
Json objectAfter(const QString& page, const QString& mark, qsizetype reach) {
    const qsizetype start = page.indexOf(mark);
    if (start < 0)
        return {};
    const QString window = page.mid(start, reach);
    const qsizetype brace = window.indexOf('{');
    const qsizetype end = window.indexOf(QLatin1String("</script>"));
    if (brace < 0 || end < brace)
        return {};
    QString text = window.mid(brace, end - brace).trimmed();
    if (text.endsWith(';'))
        text.chop(1);
    return parseJson(text).value_or(Json());
}

Json streamOf(const Json& state) {
    return valueAt(valueAt(valueAt(valueAt(state, "roomStore"), "roomInfo"), "room"), "stream_url");
}

Json flatStreamObject(const QString& page) {
    const qsizetype place = page.indexOf(QLatin1String("flv_pull_url"));
    if (place < 0)
        return {};
    const qsizetype start = std::max<qsizetype>(0, place - 1000);
    static const QRegularExpression object(R"re(\{[^{}]*"flv_pull_url"[^{}]*\})re");
    return parseJson(object.match(page.mid(start, place - start + 2000)).captured()).value_or(Json());
}

} // namespace

DouyinStreamMap extractStreams(const Json& details) {
    const Json& stream = valueAt(valueAt(details, "room"), "stream_url");
    DouyinStreamMap streams;
    addPulled(streams, stream);
    addFromPlayerData(streams, valueAt(stream, "live_core_sdk_data"));
    // A stream object comes without its room, too. What its player gets is better than what it gives to
    // others.
    if (streams.isEmpty())
        addFromPlayerData(streams, valueAt(details, "live_core_sdk_data"));
    if (streams.isEmpty())
        addPulled(streams, details);
    return streams;
}

Json streamObjectFromPage(const QString& page) {
    const Json rendered = objectAfter(page, QStringLiteral("window.RENDER_DATA"), 20000);
    if (Json stream = streamOf(valueAt(valueAt(rendered, "app"), "initialState")); stream.is_object())
        return stream;
    if (Json stream = streamOf(objectAfter(page, QStringLiteral("__INITIAL_STATE__"), 30000));
        stream.is_object())
        return stream;
    return flatStreamObject(page);
}

QString pickStreamUrl(const DouyinStreamMap& streams, const QString& format) {
    const QString ending = format == QLatin1String("hls") ? QStringLiteral(".m3u8") : QStringLiteral(".flv");
    for (const char* quality : {"原画", "蓝光", "超清", "高清", "标清", "流畅"}) {
        const QStringList addresses = streams.value(QString::fromUtf8(quality));
        if (addresses.isEmpty())
            continue;
        const QStringList fitting = addresses.filter(ending);
        return fitting.isEmpty() ? addresses.first() : fitting.first();
    }
    throw Failure(QStringLiteral("未找到符合要求的直播流地址"));
}

QString douyinRoomIn(const QString& address) {
    static const QRegularExpression page(R"(live\.douyin\.com/([A-Za-z0-9_|]+))");
    if (const QString room = page.match(address).captured(1); !room.isEmpty())
        return room;
    static const QRegularExpression reflow(R"(webcast\.amemv\.com/.*?reflow/([0-9]+))");
    return reflow.match(address).captured(1);
}
