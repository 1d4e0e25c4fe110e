/*
 * Reads the saved records on a worker, and writes or deletes their files one at a time. put()
 * notes in wanted_ what a file is to hold, and a single write() loop works that off until nothing
 * is left. A failure is logged and does not hold up the other records.
 */
#include "app/library/downloads/download_record_store.h"

#include "platform/saved_file/saved_file.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QDir>

namespace {

// Throws Failure for a file that cannot be opened, is not JSON or holds a record of another name.
DownloadRecord readRecord(const QFileInfo& info, const QDateTime& now) {
    QFile file(info.filePath());
    if (!file.open(QIODevice::ReadOnly))
        throw Failure(file.errorString());
    const std::optional<Json> json = parseJson(file.readAll());
    if (!json)
        throw Failure(QStringLiteral("no JSON"));
    DownloadRecord record = DownloadRecord::fromJson(*json, now);
    // Folders that may be deleted are named by it.
    if (pathSegment(record.id) != info.completeBaseName())
        throw Failure(QStringLiteral("it belongs to another record"));
    return record;
}

std::vector<DownloadRecord> readRecords(const QString& folder, const QDateTime& now) {
    std::vector<DownloadRecord> records;
    for (const QFileInfo& file : QDir(folder).entryInfoList({"*.json"}, QDir::Files)) {
        try {
            records.push_back(readRecord(file, now));
        } catch (const Failure& error) {
            logLine("Failed to load download record: " + file.filePath() + ": " + error.message());
        }
    }
    // Records of the same time stay in the order of the folder listing.
    std::ranges::stable_sort(records, std::greater(), &DownloadRecord::createdAt);
    return records;
}

} // namespace

Task<std::vector<DownloadRecord>> DownloadRecordStore::loadAll(QDateTime now) {
    return inBackground([folder = folder_, now] { return readRecords(folder, now); });
}

void DownloadRecordStore::put(const QString& id, std::optional<QByteArray> content) {
    // What was not yet written is replaced: a save followed by a removal comes down to the
    // removal.
    wanted_[id] = std::move(content);
    if (!isWriting_)
        pending_.add(write());
}

Task<> DownloadRecordStore::write() {
    isWriting_ = true;
    while (!wanted_.empty()) {
        // Taken out before the wait, so a put() for the same id meanwhile makes a new entry, which
        // the loop writes afterwards.
        const auto next = wanted_.extract(wanted_.begin());
        const Task<> writing =
            inBackground([path = folder_ + '/' + next.key() + ".json", content = next.mapped()] {
                if (!content) {
                    QFile::remove(path);
                    return;
                }
                QDir().mkpath(QFileInfo(path).path());
                saveFile(path, *content);
            });
        try {
            co_await writing;
        } catch (const Failure& error) {
            logLine("Failed to persist record " + next.key() + ": " + error.message());
        }
    }
    isWriting_ = false;
}
