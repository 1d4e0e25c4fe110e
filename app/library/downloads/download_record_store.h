#pragma once

#include "app/core/pending_work.h"
#include "app/library/downloads/download_record.h"

/// Keeps each record as a file of its own, written whole.
class DownloadRecordStore : public QObject {
    Q_OBJECT

public:
    DownloadRecordStore(QString folder, PendingWork& pending)
        : folder_(std::move(folder))
        , pending_(pending) {}

    /// The newest first. One that cannot be read is left out, and its file stays.
    Task<std::vector<DownloadRecord>> loadAll(QDateTime now);
    /// Both take effect in the order of the calls, so nothing brings back what was removed.
    void save(const DownloadRecord& record) { put(record.id, jsonBytes(record.toJson())); }
    void remove(const QString& id) { put(id, {}); }

    const QString& folder() const { return folder_; }

private:
    void put(const QString& id, std::optional<QByteArray> content);
    Task<> write();

    QString folder_;
    PendingWork& pending_;
    /// What the files are to hold; none is to go.
    std::map<QString, std::optional<QByteArray>> wanted_;
    bool isWriting_ = false;
};
