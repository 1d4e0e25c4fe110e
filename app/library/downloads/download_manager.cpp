/*
 * Runs downloads and deletions as coroutines, chained per episode so that new work waits for what
 * was begun before on the same files. start() and remove() cancel the earlier work through
 * endOf(), pass its task on to be awaited, and leave their own in works_. A download passes
 * through download(), bring() and, for an address that comes from a page, findVideo(). They share
 * the episode and report through setStatus(), which also ends them once they are cancelled.
 */
#include "app/library/downloads/download_manager.h"

#include "app/library/downloads/episode_download.h"
#include "app/library/downloads/episode_folder.h"
#include "platform/saved_file/saved_file.h"
#include "platform/text/amount_text.h"
#include "platform/text/log.h"

QString storageErrorText(const std::system_error& error) {
    const QString problem = storageProblem(error.code().value());
    if (!problem.isEmpty())
        return problem;
    return QStringLiteral("存储错误: ") + QString::fromStdString(error.code().message());
}

DownloadManager::DownloadManager(HttpClient& http, Clock& clock, PendingWork& pending, QString folder)
    : http_(http)
    , clock_(clock)
    , pending_(pending)
    , folder_(std::move(folder)) {}

void DownloadManager::start(const QString& recordId, const std::shared_ptr<DownloadEpisode>& episode) {
    const QString boot = QString::fromLatin1(QSysInfo::bootUniqueId());
    // The old boot id is compared while the new one takes its place. With "a" stored and "b"
    // running this gives false, and a second start in the same run gives true. An empty id counts
    // as another run and leaves the stored one alone.
    episode->isSinceBoot = !boot.isEmpty() && std::exchange(episode->bootId, boot) == boot;
    const Key key(recordId, episode->episodeNumber);
    // This must come before the new work enters works_, or the new download would cancel itself.
    const Task<> earlier = endOf(key);
    CancelSource cancel;
    const CancelToken token = cancel.token();
    Task<> done = download(key, episode, token, earlier);
    works_.insert_or_assign(key, Work{std::move(cancel), std::move(done)});
}

void DownloadManager::stop(const QString& recordId, int episodeNumber) { endOf({recordId, episodeNumber}); }

void DownloadManager::remove(const QString& recordId, int episodeNumber) {
    const Key key(recordId, episodeNumber);
    Task<> done = deleteFiles(key, endOf(key));
    // Deleting takes no token, so a later start() cannot break it off: it waits until the folder
    // is gone and then begins anew.
    works_.insert_or_assign(key, Work{CancelSource(), std::move(done)});
}

/// When whatever is under way for the episode has ended, which it is told to.
Task<> DownloadManager::endOf(const Key& key) {
    const auto work = works_.find(key);
    if (work == works_.end())
        return readyTask();
    work->second.cancel.cancel();
    return work->second.done;
}

Task<> DownloadManager::download(Key key, std::shared_ptr<DownloadEpisode> episode, CancelToken cancel,
                                 Task<> earlier) {
    // A cancelled predecessor may still be busy with the same files until its task ends.
    co_await earlier;
    QString problem;
    try {
        co_await bring(key, episode, cancel);
        // The values are set before the status, so whoever hears of the completion finds them
        // filled in.
        episode->progressPercent = 1;
        episode->completedAt = clock_.now();
        setStatus(key, *episode, cancel, DownloadStatus::completed);
        logLine(QStringLiteral("DownloadManager: episode %1 completed. %2 segments, %3")
                    .arg(key.second)
                    .arg(episode->totalSegments)
                    .arg(sizeText(double(episode->totalBytes))));
        // Until this has succeeded, the episode is saved as one still downloading.
        const Task<> writing = makeSure(key, episode);
        pending_.add(writing);
        co_await writing;
        co_return;
    } catch (const Cancelled&) {
        // Whoever cancelled it decides on the status, so nothing is changed here.
        co_return;
    } catch (const std::system_error& error) {
        // This handler must stand before the next, which would catch the same errors and lose the
        // storage text.
        problem = storageErrorText(error);
    } catch (const std::exception& error) {
        problem = errorText(error);
    }
    // Out here nothing catches a Cancelled from setStatus(), and the task in works_ must not fail.
    // A stopped episode also keeps its error message as it was.
    if (cancel.isCancelled())
        co_return;
    episode->errorMessage = problem.isEmpty() ? QStringLiteral("网络错误") : problem;
    setStatus(key, *episode, cancel, DownloadStatus::failed);
}

Task<> DownloadManager::bring(Key key, std::shared_ptr<DownloadEpisode> episode, CancelToken cancel) {
    const bool isFromPage = !episode->pageUrl.isEmpty();
    // Equal addresses mean that the page has not yet given one. This first search takes none of
    // the two turns; a search after a refusal, further down, keeps the turn it has.
    if (isFromPage && episode->networkUrl == episode->pageUrl)
        co_await findVideo(key, episode, cancel);
    setStatus(key, *episode, cancel, DownloadStatus::waiting);
    const Turns::Turn turn = co_await turns_.take(cancel);
    // Starting at -1 allows one new search even when nothing has come. Refused at 0 bytes, it
    // searches and remembers 0; refused again at 0, it gives up, but at 5000 it would search once
    // more.
    for (qint64 furthest = -1;;) {
        setStatus(key, *episode, cancel, DownloadStatus::downloading);
        EpisodeDownload run(http_, clock_, cancel, episode, episodeDirectory(key.first, key.second));
        try {
            co_await run.run();
            co_return;
        } catch (const AddressRefused&) {
            // Addresses found on pages expire, also while they wait for their turn, and some again and again
            // during a long film. A new one is for the same film, unless nothing came from the last.
            if (!isFromPage || episode->totalBytes <= furthest)
                throw;
        }
        furthest = episode->totalBytes;
        co_await findVideo(key, episode, cancel);
    }
}

Task<> DownloadManager::findVideo(Key key, std::shared_ptr<DownloadEpisode> episode, CancelToken cancel) {
    // Whoever is stopped here searches again the next time.
    episode->networkUrl = episode->pageUrl;
    setStatus(key, *episode, cancel, DownloadStatus::resolving);
    int searchesInVain = 0;
    // The pause stands in the loop's step because co_await is not allowed in a handler; so it
    // follows a failure and does not delay the first search. The third timeout ends the search
    // even if retries are left, while other failures go on until those are over.
    for (Retries retries(patienceWithLine);; co_await retries.pause(clock_, cancel))
        try {
            episode->networkUrl = co_await pages_.findVideo(episode->pageUrl, cancel);
            co_return;
        } catch (const VideoSourceParseTimeout&) {
            // There is none, or the page is that on which one signs in to a hotel's network.
            if (++searchesInVain == 3)
                throw;
        } catch (const Failure&) {
            if (retries.areOver())
                throw;
        }
}

Task<> DownloadManager::makeSure(Key key, std::shared_ptr<DownloadEpisode> episode) {
    // The worker gets its own copy of the folder name and does not touch the episode.
    const Task<> writing = inBackground([folder = episode->downloadDirectory] { waitForDisk(folder); });
    try {
        co_await writing;
        // The signal follows although the status is the same, because the record has to be saved
        // again, now as completed.
        episode->isOnDisk = true;
        emit changed(key.first, key.second);
    } catch (const std::system_error& error) {
        // After the next start it is looked through once more.
        logLine("DownloadManager: " + errorText(error));
    }
}

Task<> DownloadManager::deleteFiles(Key key, Task<> earlier) {
    // Otherwise a download that is just ending could still write into the folder being deleted.
    co_await earlier;
    // Nobody can reach this source to cancel it, so the wait for a turn ends with a turn.
    const CancelSource nobody;
    const Turns::Turn turn = co_await deletions_.take(nobody.token());
    const Task<> deleting =
        inBackground([folder = episodeDirectory(key.first, key.second)] { deleteFolder(folder); });
    try {
        co_await deleting;
    } catch (const std::exception& error) {
        // The next start of the program tries again.
        logLine("DownloadManager: " + errorText(error));
    }
}

void DownloadManager::setStatus(const Key& key, DownloadEpisode& episode, const CancelToken& cancel,
                                DownloadStatus status) {
    // Checked before anything is changed, so a late step of a stopped download cannot overwrite
    // the status that was set when it was stopped.
    if (cancel.isCancelled())
        throw Cancelled();
    if (std::exchange(episode.status, status) != status)
        emit changed(key.first, key.second);
}
