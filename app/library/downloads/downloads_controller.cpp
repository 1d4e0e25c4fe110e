/*
 * Keeps the download records as a list model, newest first, and starts, pauses, resumes and
 * deletes their episodes through the manager. Changes made here and those signalled by the manager
 * meet in noteStatus(); it gathers record ids, and tellChanges() later saves those records and
 * emits changed() once for them together. initialize() fills the list at the start, and add(),
 * lookForFiles() and findCompletedFile() wait for it through loaded_. Episodes are shared with the
 * running downloads, which change them in place. Work on files goes to workers, which are given
 * copies of paths and not the episodes.
 */
#include "app/library/downloads/downloads_controller.h"

#include "app/library/downloads/episode_folder.h"
#include "app/library/downloads/offline_playlist.h"
#include "platform/text/log.h"
#include "platform/web_view/media_address.h"

#include <QCryptographicHash>
#include <QDir>
#include <QUrl>

namespace {

QString hashOf(const QString& text) {
    const QByteArray hash = QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Sha256).toHex();
    // Keeps the first 16 hex digits, which are 64 bits, and drops leading zeros:
    // "00ab12cd34ef5678" becomes "ab12cd34ef5678". Record ids, and with them file and folder
    // names, are made of this, so another form would no longer find what is saved.
    return QString::number(hash.left(16).toULongLong(nullptr, 16), 16);
}

QString normalizeAddressText(const QString& text) {
    const QUrl url(text.trimmed());
    // Makes spellings of one address comparable: a path /a/../b becomes /b. Text that is no
    // absolute address is just trimmed.
    return url.isValid() && !url.isRelative() ? url.toString(QUrl::FullyEncoded | QUrl::NormalizePathSegments)
                                              : text.trimmed();
}

/// The first of them that is still there, ready to be played. For workers.
QString firstPlayable(const QStringList& files) {
    for (const QString& file : files) {
        if (!QFileInfo(file).isFile())
            continue;
        // Done before the path is handed out, so the player does not open a playlist that is still
        // to be adapted.
        normalizeLocalPlaylist(file);
        return file;
    }
    return {};
}

// Goes by the record alone; whether the file still exists is for a worker to find out.
bool hasFile(const DownloadEpisode& episode) {
    return episode.status == DownloadStatus::completed && !episode.localFilePath.isEmpty();
}

/// What the program was about to delete when it ended. For workers.
void deleteForgotten(const QString& folder, const std::map<QString, QStringList>& known,
                     const QString& recordFolder) {
    const QDir::Filters folders = QDir::Dirs | QDir::NoDotAndDotDot;
    for (const QString& record : QDir(folder).entryList(folders)) {
        // A known record loses the folders of episodes it does not list: with 1 and 3 known,
        // folder 2 goes. A folder with neither a known record nor a record file loses all its
        // episodes.
        const auto kept = known.find(record);
        // A record that cannot be read may still be mended.
        if (kept == known.end() && QFileInfo::exists(recordFolder + '/' + record + ".json"))
            continue;
        for (const QFileInfo& episode : QDir(folder + '/' + record).entryInfoList(folders))
            if (kept == known.end() || !kept->second.contains(episode.fileName()))
                deleteFolder(episode.filePath());
    }
}

} // namespace

DownloadsController::DownloadsController(HttpClient& http, Clock& clock, PendingWork& pending,
                                         const QString& dataFolder)
    : clock_(clock)
    , pending_(pending)
    , folder_(dataFolder + "/downloads")
    , store_(dataFolder + "/download_meta", pending)
    , manager_(http, clock, pending, folder_)
    , speeds_(clock, [this] { measureSpeeds(); })
    , loaded_(initialize()) {
    // The signal's episode number is dropped, as a record is saved whole.
    connect(&manager_, &DownloadManager::changed, this, &DownloadsController::noteStatus);
}

Task<> DownloadsController::initialize() {
    const Task<std::vector<DownloadRecord>> loading = store_.loadAll(clock_.now());
    std::vector<DownloadRecord> records = co_await loading;
    std::map<QString, QStringList> known;
    for (const DownloadRecord& record : records) {
        QStringList& episodes = known[record.id];
        bool wasInterrupted = false;
        for (const auto& [number, episode] : record.episodes) {
            episodes << QString::number(number);
            if (!isActive(episode->status))
                continue;
            // No download survives the end of the program, so what was active waits here until
            // somebody resumes it.
            episode->status = DownloadStatus::paused;
            wasInterrupted = true;
        }
        if (wasInterrupted)
            store_.save(record);
    }
    // All rows are replaced at once, so views are told to forget what they had.
    beginResetModel();
    records_ = std::move(records);
    endResetModel();
    emit changed();
    // The sweep is part of loaded_, so add() waits for it as well. Otherwise a new episode's
    // folder, missing from this list of known ones, could be deleted while it is being filled.
    const Task<> sweeping = inBackground([folder = folder_, known, recordFolder = store_.folder()] {
        deleteForgotten(folder, known, recordFolder);
    });
    try {
        co_await sweeping;
    } catch (const std::exception& error) {
        logLine("DownloadsController: " + errorText(error));
    }
}

QString DownloadsController::recordIdFor(const QString& title, const QString& sourceVideoUrl) {
    // The same title and source address lead to the same record again; if either differs, it is
    // another record.
    return hashOf(title) + '_' + hashOf(sourceVideoUrl);
}

const DownloadRecord* DownloadsController::findRecord(const QString& recordId) const {
    const auto record = std::ranges::find(records_, recordId, &DownloadRecord::id);
    // The pointer leads into records_ and is good until a record is inserted or removed. It should
    // not be kept across a co_await.
    return record == records_.end() ? nullptr : &*record;
}

std::shared_ptr<DownloadEpisode> DownloadsController::findEpisode(const QString& recordId,
                                                                  int episodeNumber) const {
    const DownloadRecord* record = findRecord(recordId);
    if (!record)
        return nullptr;
    const auto episode = record->episodes.find(episodeNumber);
    // Shared, so the episode outlives its removal from the record for whoever still holds it.
    return episode == record->episodes.end() ? nullptr : episode->second;
}

std::optional<DownloadStatus> DownloadsController::episodeStatus(const QString& title,
                                                                 const QString& sourceVideoUrl,
                                                                 int episodeNumber) const {
    const auto episode = findEpisode(recordIdFor(title, sourceVideoUrl), episodeNumber);
    // An episode whose file is lost counts as not downloaded, so it can be offered again.
    return episode && !episode->isLost ? std::optional(episode->status) : std::nullopt;
}

Task<> DownloadsController::lookForFiles(QString recordId) {
    co_await loaded_;
    std::vector<std::shared_ptr<DownloadEpisode>> episodes;
    for (const int number : episodesOf(recordId))
        episodes.push_back(findEpisode(recordId, number));
    co_await lookForFilesOf(std::move(episodes));
}

Task<> DownloadsController::lookForFilesOf(std::vector<std::shared_ptr<DownloadEpisode>> episodes) {
    // Done before the paths are collected, so that paths, results and episodes have the same index
    // below.
    std::erase_if(episodes, [](const auto& episode) { return !hasFile(*episode); });
    QStringList files;
    for (const auto& episode : episodes)
        files << episode->localFilePath;
    const Task<std::vector<bool>> looking = inBackground([files] {
        std::vector<bool> lost;
        for (const QString& file : files)
            lost.push_back(!QFileInfo(file).isFile());
        return lost;
    });
    const std::vector<bool> lost = co_await looking;
    // Episodes deleted during the wait are still held by this list, so writing to them does no
    // harm.
    for (size_t index = 0; index < episodes.size(); ++index)
        episodes[index]->isLost = lost[index];
    emit changed();
}

Task<> DownloadsController::add(DownloadWish wish, bool mayBePage) {
    co_await loaded_;
    const auto known = findEpisode(recordIdFor(wish.title, wish.sourceVideoUrl), wish.episodeNumber);
    // The file may have been deleted since it was last looked for. This wait must come before
    // recordOf(), because the references taken below would not survive a change of the list
    // meanwhile.
    if (known && known->status == DownloadStatus::completed)
        co_await lookForFilesOf({known});
    DownloadRecord& record = recordOf(wish);
    // Makes an empty entry for a new number. Both reasons to leave early need an existing episode,
    // so the empty one is always filled before the method ends.
    std::shared_ptr<DownloadEpisode>& episode = record.episodes[wish.episodeNumber];
    const bool isThere = episode && episode->status == DownloadStatus::completed && !episode->isLost;
    if (isThere || (episode && isActive(episode->status)))
        co_return;
    const bool isPage = mayBePage && !isDirectVideoUrl(wish.url);
    // A paused, failed or lost episode is replaced by a new object, not reset. An earlier download
    // that is still ending keeps the old one and cannot disturb the new values.
    episode = std::make_shared<DownloadEpisode>();
    episode->episodeNumber = wish.episodeNumber;
    episode->episodeName = wish.episodeName;
    episode->networkUrl = wish.url;
    episode->pageUrl = isPage ? wish.url : QString();
    begin(record, episode);
}

void DownloadsController::begin(const DownloadRecord& record,
                                const std::shared_ptr<DownloadEpisode>& episode) {
    // A page whose video was already found is not searched first: the known address is tried, and
    // the manager searches again if it is refused.
    const bool isPage = !episode->pageUrl.isEmpty() && episode->networkUrl == episode->pageUrl;
    episode->status = isPage ? DownloadStatus::resolving : DownloadStatus::waiting;
    episode->errorMessage.clear();
    episode->forgetSpeed();
    manager_.start(record.id, episode);
    // The manager finds its first status already set and signals nothing, so the change is noted
    // here.
    noteStatus(record.id);
}

DownloadRecord& DownloadsController::recordOf(const DownloadWish& wish) {
    const QString id = recordIdFor(wish.title, wish.sourceVideoUrl);
    const auto known = std::ranges::find(records_, id, &DownloadRecord::id);
    if (known != records_.end()) {
        // A wish that brings nothing does not wipe out what an earlier one left.
        if (!wish.libraryRecord.is_null())
            known->libraryRecord = wish.libraryRecord;
        return *known;
    }
    // New records go to row 0, which keeps the newest first. The insertion moves the others, so
    // references to them taken earlier are void.
    beginInsertRows({}, 0, 0);
    DownloadRecord record{.id = id,
                          .title = wish.title,
                          .coverUrl = wish.coverUrl,
                          .sourceVideoUrl = wish.sourceVideoUrl,
                          .libraryRecord = wish.libraryRecord,
                          .createdAt = clock_.now()};
    records_.insert(records_.begin(), std::move(record));
    endInsertRows();
    return records_.front();
}

void DownloadsController::pauseEpisode(const QString& recordId, int episodeNumber) {
    const auto episode = findEpisode(recordId, episodeNumber);
    if (!episode || !isActive(episode->status))
        return;
    // Cancelled first, so the download can no longer replace the paused status that follows.
    manager_.stop(recordId, episodeNumber);
    episode->status = DownloadStatus::paused;
    noteStatus(recordId);
}

void DownloadsController::resumeEpisode(const QString& recordId, int episodeNumber) {
    const auto episode = findEpisode(recordId, episodeNumber);
    const bool isStopped =
        episode && (episode->status == DownloadStatus::paused || episode->status == DownloadStatus::failed);
    // Without an address there is nothing to go on with. The record is there, since the episode
    // was found in it.
    if (isStopped && !episode->networkUrl.isEmpty())
        begin(*findRecord(recordId), episode);
}

void DownloadsController::deleteEpisode(const QString& recordId, int episodeNumber) {
    const auto record = std::ranges::find(records_, recordId, &DownloadRecord::id);
    if (record == records_.end() || record->episodes.erase(episodeNumber) == 0)
        return;
    // Stops a running download too, and deletes the folder once that has ended.
    manager_.remove(recordId, episodeNumber);
    if (!record->episodes.empty()) {
        noteStatus(recordId);
        return;
    }
    // A change of this record that is still waiting in changedRecords_ does not bring the file
    // back: tellChanges() no longer finds the record and skips it.
    store_.remove(recordId);
    // The row has to be told to the views before the record is erased.
    const int row = int(record - records_.begin());
    beginRemoveRows({}, row, row);
    records_.erase(record);
    endRemoveRows();
    emit changed();
}

void DownloadsController::pauseRecord(const QString& recordId) {
    for (const int number : episodesOf(recordId))
        pauseEpisode(recordId, number);
}

void DownloadsController::resumeRecord(const QString& recordId) {
    for (const int number : episodesOf(recordId))
        resumeEpisode(recordId, number);
}

void DownloadsController::deleteRecord(const QString& recordId) {
    // The last deletion takes the record itself away.
    for (const int number : episodesOf(recordId))
        deleteEpisode(recordId, number);
}

void DownloadsController::pauseAll() {
    // Pausing neither adds nor removes records, so the loop can go over the list itself.
    for (const DownloadRecord& record : records_)
        pauseRecord(record.id);
}

// Returns a copy of the numbers, so callers can delete episodes while they go through it. An
// unknown record gives an empty list.
std::vector<int> DownloadsController::episodesOf(const QString& recordId) const {
    std::vector<int> numbers;
    if (const DownloadRecord* record = findRecord(recordId))
        for (const auto& [number, episode] : record->episodes)
            numbers.push_back(number);
    return numbers;
}

Task<QString> DownloadsController::findCompletedFile(QString address) {
    co_await loaded_;
    const QString wanted = normalizeAddressText(address);
    QStringList files;
    for (const DownloadRecord& record : records_)
        for (const auto& [number, episode] : record.episodes)
            if (hasFile(*episode) && normalizeAddressText(episode->networkUrl) == wanted)
                files << episode->localFilePath;
    if (wanted.isEmpty() || files.isEmpty())
        co_return QString();
    const Task<QString> looking = inBackground([files] { return firstPlayable(files); });
    co_return co_await looking;
}

Task<QString> DownloadsController::findCompletedLocalFile(QString recordId, int episodeNumber) {
    // Does not wait for loaded_: before the records are there, or for an episode that is not
    // completed, the result is an empty path.
    const auto episode = findEpisode(recordId, episodeNumber);
    const QStringList files =
        episode && hasFile(*episode) ? QStringList(episode->localFilePath) : QStringList();
    return inBackground([files] { return firstPlayable(files); });
}

QVariant DownloadsController::data(const QModelIndex& index, int role) const {
    return role == Qt::UserRole ? records_[size_t(index.row())].id : QVariant();
}

void DownloadsController::noteStatus(const QString& recordId) {
    // Asked before the insertion: the first id starts a round, and later ones join it. Pausing
    // twelve episodes of one record thus saves it once.
    const bool isFirst = changedRecords_.isEmpty();
    changedRecords_.insert(recordId);
    if (isFirst)
        pending_.add(tellChanges());
}

Task<> DownloadsController::tellChanges() {
    const Completer<> quiet;
    // The queued call comes back through the event loop, after the current code has made all its
    // changes.
    QMetaObject::invokeMethod(
        this, [quiet] { quiet.complete(); }, Qt::QueuedConnection);
    co_await quiet.task();
    // The set is emptied before the saving, so a status noted from now on starts a round of its
    // own.
    for (const QString& id : std::exchange(changedRecords_, {}))
        if (const DownloadRecord* record = findRecord(id))
            store_.save(*record);
    // Speeds are measured while at least one episode is downloading. A timer that already runs is
    // left as it is.
    if (!hasAny(DownloadStatus::downloading))
        speeds_.stop();
    else if (!speeds_.isActive())
        speeds_.every(500ms);
    emit changed();
}

bool DownloadsController::hasAny(DownloadStatus status) const {
    return std::ranges::any_of(records_, [status](const DownloadRecord& record) {
        return std::ranges::any_of(
            record.episodes, [status](const auto& episode) { return episode.second->status == status; });
    });
}

void DownloadsController::measureSpeeds() {
    for (const DownloadRecord& record : records_)
        for (const auto& [number, episode] : record.episodes)
            if (episode->status == DownloadStatus::downloading)
                episode->measureSpeed(clock_.elapsed());
    // Goes past noteStatus(), so views are refreshed every half second without a record being
    // written.
    emit changed();
}
