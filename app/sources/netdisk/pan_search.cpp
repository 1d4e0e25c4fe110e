/*
 * Searches for share links through the app's own search service and shapes the hits for display.
 * searchShareLinks waits until the hosts are known, posts the keyword, page and order, checks the
 * reply and has PanSearchItem::fromJson read each record; metaLine later joins an item's details
 * into one line. A missing address, a bad status or a reply without success and a list gives a
 * PanSearchRefusal, malformed data a plain Failure.
 */
#include "app/sources/netdisk/pan_search.h"

#include "app/library/library_item.h"
#include "app/sources/netdisk/drive_requests.h"
#include "platform/http/http_client.h"
#include "platform/text/regex_text.h"

#include <array>

namespace {

/// There is no public one: our own service names it.
constexpr OutsideHost searchHost{"share_search", ""};
/// What the orders of PanSearchSort are called there.
constexpr std::array sortNames{"default", "views", "updateTime"};

QString formOf(const Json& record, const char* key) {
    return trimmedTextOrNull(valueAt(record, key)).value_or(QString());
}

} // namespace

// An id may be missing but must otherwise be an integer. One bad record fails the whole search, as
// searchShareLinks does not catch this.
PanSearchItem PanSearchItem::fromJson(const Json& record) {
    const Json& id = valueAt(record, "id");
    if (!record.is_object() || !(id.is_null() || id.is_number_integer()))
        throw Failure(QStringLiteral("返回数据格式不正确"));
    PanSearchItem item;
    item.title = formOf(record, valueAt(record, "title").is_null() ? "filename" : "title");
    item.url = formOf(record, "url");
    item.sizeText = formOf(record, "size");
    item.views = intAt(record, "views");
    item.updateTime = formOf(record, "updatetime").left(10);
    // "共 12 个文件 3.4 GB" gives a fileCount of 12 and a sizeDetail of "3.4 GB". For any other form
    // the captures are empty, toInt fails and only sizeText is filled.
    static const auto counted = browserRegex("共\\s*(\\d+)\\s*个文件\\s*(.+)");
    const auto match = counted.match(item.sizeText);
    bool isNumber = false;
    const int count = match.captured(1).toInt(&isNumber);
    const QString detail = match.captured(2).trimmed();
    if (isNumber && !detail.isEmpty()) {
        item.fileCount = count;
        item.sizeDetail = detail;
    }
    return item;
}

QString PanSearchItem::metaLine(bool withUpdateTime) const {
    QStringList parts;
    if (fileCount)
        parts = {sizeDetail, QStringLiteral("%1 个文件").arg(*fileCount)};
    else if (sizeText != "-")
        parts = {sizeText};
    if (views > 0)
        parts.append(QStringLiteral("%1 浏览").arg(views));
    if (withUpdateTime)
        parts.append(updateTime);
    // Drops empty parts, such as a missing size or date, which would leave a stray separator.
    parts.removeAll({});
    return parts.join(QStringLiteral(" · "));
}

Task<PanSearchReply> searchShareLinks(AppContext& context, PanSearchRequest wanted) {
    // Has to come before addressOf, since the service's address is learnt with the other hosts.
    co_await driveHostsKnown(context);
    const QString host = addressOf(context, searchHost);
    if (host.isEmpty())
        throw PanSearchRefusal(QStringLiteral("服务端还没有配置网盘搜索的地址"));
    // The sort value is used as an index, so sortNames must keep the order of PanSearchSort: value
    // 1 sends "views".
    const Json body{{"keyword", wanted.keyword},
                    {"categoryid", 0},
                    {"filetypeid", 0},
                    {"courseid", 1},
                    {"page", wanted.page},
                    {"pageSize", wanted.pageSize},
                    {"sortBy", sortNames.at(size_t(wanted.sort))},
                    {"order", "desc"},
                    {"offset", 0}};
    HttpRequest request{.method = "POST", .url = host + "/search", .timeout = 10s};
    request.headers = {{"Content-Type", "application/json"}, {"Accept", "application/json"}};
    request.body = jsonBytes(body);
    const HttpReply reply = co_await context.get<HttpClient>().send(request);
    if (reply.status != 200)
        throw PanSearchRefusal(QStringLiteral("搜索失败，服务器返回 %1").arg(reply.status));
    const std::optional<Json> answer = reply.json();
    if (!answer || !answer->is_object())
        throw Failure(QStringLiteral("返回数据格式不正确"));
    const Json& data = objectAt(*answer, "data");
    // The code must be the number 200, apart from the HTTP status. Checking the list here is also
    // what allows data["list"] below, which needs the key to exist.
    if (valueAt(*answer, "code") != 200 || !valueAt(data, "list").is_array()) {
        const QString words = formOf(*answer, "msg");
        throw PanSearchRefusal(words.isEmpty() ? QStringLiteral("返回数据格式不正确") : words);
    }
    PanSearchReply found;
    for (const Json& record : data["list"])
        found.items.push_back(PanSearchItem::fromJson(record));
    // Without an integer total, found.total keeps its initial value.
    if (const Json& total = valueAt(data, "total"); total.is_number_integer())
        found.total = total.get<qint64>();
    co_return found;
}
