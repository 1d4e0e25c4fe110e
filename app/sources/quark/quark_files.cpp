#include "app/sources/quark/quark_files.h"

#include "platform/async/in_parallel.h"

namespace {

constexpr qint64 unknownTotal = -1;

/// The objects of "data"."list", with the drive's count of all there are.
QuarkSearchResult listIn(const Json& answer) {
    const Json& list = valueAt(dataOf(answer), "list");
    if (!list.is_array() && !list.is_null())
        throw QuarkFailure(QuarkFailure::Kind::refused, QStringLiteral("夸克云盘的列表无法读取"));
    QuarkSearchResult result;
    for (const Json& entry : list)
        if (entry.is_object())
            result.items.push_back(entry);
    result.total = intAt(valueAt(answer, "metadata"), "_total", qint64(result.items.size()));
    return result;
}

} // namespace

QuarkFiles::QuarkFiles(QuarkSession& session)
    : session_(session) {
    connect(&session, &QuarkSession::accountChanged, this, [this] { known_.clear(); });
}

Task<QuarkSearchResult> QuarkFiles::folderPage(QString folderId, int page, int pageSize) {
    const FormFields query{{"pdir_fid", folderId},
                           {"_page", QString::number(page)},
                           {"_size", QString::number(pageSize)},
                           {"_sort", "file_type:asc,file_name:asc"},
                           {"fetch_all_file", "1"}};
    const Json answer = co_await session_.getJson("file/sort", query);
    QuarkSearchResult result = listIn(answer);
    if (valueAt(valueAt(answer, "metadata"), "_total").is_null())
        result.total = unknownTotal;
    co_return result;
}

Task<std::vector<Json>> QuarkFiles::listFolder(QString folderId, int pageSize) {
    constexpr int mostPages = 1000;
    QuarkSearchResult first = co_await folderPage(folderId, 1, pageSize);
    std::vector<Json> entries = std::move(first.items);
    if (first.total == unknownTotal) {
        size_t last = entries.size();
        for (int page = 2; page <= mostPages && int(last) == pageSize; ++page) {
            const QuarkSearchResult next = co_await folderPage(folderId, page, pageSize);
            entries.insert(entries.end(), next.items.begin(), next.items.end());
            last = next.items.size();
        }
        co_return entries;
    }
    std::vector<int> pages;
    for (int page = 2; (page - 1) * pageSize < first.total && page <= mostPages; ++page)
        pages.push_back(page);
    const auto reading = [this, folderId, pageSize](int page) {
        return folderPage(folderId, page, pageSize);
    };
    const std::vector<QuarkSearchResult> others = co_await inParallel(4, pages, reading);
    for (const QuarkSearchResult& page : others)
        entries.insert(entries.end(), page.items.begin(), page.items.end());
    co_return entries;
}

Task<Json> QuarkFiles::fileInfo(QString fileId) {
    if (const auto known = known_.constFind(fileId); known != known_.cend())
        co_return *known;
    const int account = session_.accountKey();
    const FormFields query{{"fid", fileId}};
    const Json answer = co_await session_.getJson("file/info", query);
    const Json entry = dataOf(answer);
    if (account == session_.accountKey())
        known_.insert(fileId, entry);
    co_return entry;
}

Task<QuarkSearchResult> QuarkFiles::search(QString text, int page) {
    const FormFields query{{"q", text},
                           {"_page", QString::number(page)},
                           {"_size", "50"},
                           {"_fetch_total", "1"},
                           {"_sort", "file_type:desc,updated_at:desc"},
                           {"_is_hl", "1"}};
    const Json answer = co_await session_.getJson("file/search", query);
    co_return listIn(answer);
}

Task<QuarkSearchResult> QuarkFiles::videoLibraryPage(int page, QString sort) {
    co_await session_.initialize();
    const FormFields query{{"cat", "video"},
                           {"_page", QString::number(page)},
                           {"_size", "50"},
                           {"_fetch_total", "1"},
                           {"_sort", sort}};
    const Json answer = co_await session_.getJson("file/category", query);
    co_return listIn(answer);
}

Task<std::vector<Json>> QuarkFiles::recentPlays() {
    const FormFields query{{"item_size", "20"}};
    const Json answer = co_await session_.getJson("behavior/recent/list", query);
    std::vector<Json> files;
    for (const Json& item : listIn(answer).items) {
        if (textAt(item, "source") != QLatin1String("PLAY"))
            continue;
        for (Json file : listAt(item, "files")) {
            if (!file.is_object())
                continue;
            file["_device"] = textAt(valueAt(item, "titles"), "short_title");
            files.push_back(std::move(file));
        }
    }
    std::stable_sort(files.begin(), files.end(), [](const Json& one, const Json& other) {
        return quarkLastPlayedAt(one) > quarkLastPlayedAt(other);
    });
    co_return files;
}

Task<QString> QuarkFiles::createFolder(QString parentId, QString name) {
    const Json wanted{
        {"pdir_fid", parentId}, {"file_name", name}, {"dir_path", ""}, {"dir_init_lock", "false"}};
    const Json answer = co_await session_.postJson("file", wanted, session_.stamp());
    const QString id = quarkFileId(dataOf(answer));
    if (id.isEmpty())
        throw QuarkFailure(QuarkFailure::Kind::refused, QStringLiteral("无法创建文件夹"));
    co_return id;
}
