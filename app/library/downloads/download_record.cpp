/*
 * Turns download records and their episodes into JSON and back, and works out an episode's speed
 * from a short list of samples. A record holds its episodes as an object keyed by number, and
 * reading trusts that key over the number inside. Reading throws when the id or an episode's
 * number is missing. What is only true of the running program is left out or, like isOnDisk,
 * derived again from the status.
 */
#include "app/library/downloads/download_record.h"

#include "platform/async/failure.h"
#include "platform/text/date_text.h"

namespace {

// An invalid time, such as the completion of an unfinished episode, is written as null.
Json timeJson(const QDateTime& time) {
    return time.isValid() ? Json(time.toLocalTime().toString(Qt::ISODateWithMs)) : Json();
}

// The word goes into the message: "episode" gives "no episode".
void mustBe(bool isRight, const char* what) {
    if (!isRight)
        throw Failure(QStringLiteral("no %1").arg(QLatin1String(what)));
}

} // namespace

bool isActive(DownloadStatus status) {
    return status == DownloadStatus::waiting || status == DownloadStatus::downloading ||
           status == DownloadStatus::resolving;
}

void DownloadEpisode::measureSpeed(milliseconds now) {
    using namespace std::chrono_literals;
    // Looks at the second sample, so the first one left is at least three seconds old once there
    // is such a one. With samples at 0, 1, 2 and 3 s and now at 4 s, the one at 0 goes and the one
    // at 1 stays.
    while (measured_.size() > 1 && now - measured_[1].first >= 3s)
        measured_.erase(measured_.begin());
    measured_.emplace_back(now, receivedBytes);
    const auto [since, before] = measured_.front();
    const double seconds = std::chrono::duration<double>(now - since).count();
    // From 1,000,000 bytes at 1 s to 7,000,000 at 4 s makes 2,000,000 per second. The first call
    // finds just its own sample, no time has passed, and the speed is 0.
    speed = seconds > 0 ? double(receivedBytes - before) / seconds : 0;
}

void DownloadEpisode::forgetSpeed() {
    // The last sample would otherwise outlive a pause, and the idle time would count as part of
    // the next measurement.
    measured_.clear();
    speed = 0;
}

Json DownloadEpisode::toJson() const {
    // A power cut could still take the files of a completed episode that is not on disk. Saved as
    // downloading, it comes back after the next start as unfinished.
    const bool isSure = status != DownloadStatus::completed || isOnDisk;
    return {{"episodeNumber", episodeNumber},
            {"episodeName", episodeName},
            {"status", int(isSure ? status : DownloadStatus::downloading)},
            {"progressPercent", progressPercent},
            {"totalSegments", totalSegments},
            {"downloadedSegments", downloadedSegments},
            {"localFilePath", localFilePath},
            {"downloadDirectory", downloadDirectory},
            {"networkUrl", networkUrl},
            {"completedAt", timeJson(completedAt)},
            {"errorMessage", errorMessage},
            {"totalBytes", totalBytes},
            {"pageUrl", pageUrl},
            {"bootId", bootId}};
}

DownloadEpisode DownloadEpisode::fromJson(const Json& json) {
    mustBe(json.is_object() && valueAt(json, "episodeNumber").is_number_integer(), "episode");
    DownloadEpisode episode;
    episode.episodeNumber = int(intAt(json, "episodeNumber"));
    episode.episodeName = textAt(json, "episodeName");
    episode.status = DownloadStatus(intAt(json, "status"));
    // toJson() writes this status only for files that are on disk, so it can be taken at its word.
    episode.isOnDisk = episode.status == DownloadStatus::completed;
    episode.progressPercent = numberAt(json, "progressPercent");
    episode.totalSegments = int(intAt(json, "totalSegments"));
    episode.downloadedSegments = int(intAt(json, "downloadedSegments"));
    episode.localFilePath = textAt(json, "localFilePath");
    episode.downloadDirectory = textAt(json, "downloadDirectory");
    episode.networkUrl = textAt(json, "networkUrl");
    episode.completedAt = tryParseDateTime(textAt(json, "completedAt")).value_or(QDateTime());
    episode.errorMessage = textAt(json, "errorMessage");
    episode.totalBytes = intAt(json, "totalBytes");
    // Older files have only one address: while a page was searched, its own.
    const bool isPage = episode.status == DownloadStatus::resolving;
    episode.pageUrl = textAt(json, "pageUrl", isPage ? episode.networkUrl : QString());
    episode.bootId = textAt(json, "bootId");
    return episode;
}

Json DownloadRecord::toJson() const {
    Json list = Json::object();
    // JSON keys are text, so episode 3 stands under "3".
    for (const auto& [number, episode] : episodes)
        list[std::to_string(number)] = episode->toJson();
    return {{"id", id},
            {"title", title},
            {"coverUrl", coverUrl},
            {"sourceVideoUrl", sourceVideoUrl},
            {"libraryRecord", libraryRecord},
            {"episodes", list},
            {"createdAt", timeJson(createdAt)}};
}

DownloadRecord DownloadRecord::fromJson(const Json& json, const QDateTime& now) {
    mustBe(valueAt(json, "id").is_string(), "id");
    DownloadRecord record;
    record.id = textAt(json, "id");
    record.title = textAt(json, "title");
    record.coverUrl = textAt(json, "coverUrl");
    record.sourceVideoUrl = textAt(json, "sourceVideoUrl");
    record.libraryRecord = valueAt(json, "libraryRecord");
    // A record without a readable time counts as made now and is listed among the newest.
    record.createdAt = tryParseDateTime(textAt(json, "createdAt")).value_or(now);
    for (const auto& [name, episode] : objectAt(json, "episodes").items()) {
        bool isNumber = false;
        const int number = QString::fromStdString(name).toInt(&isNumber);
        // A key like "abc" is passed over, but an entry that is no episode throws and makes the
        // whole record unreadable.
        if (!isNumber)
            continue;
        auto read = std::make_shared<DownloadEpisode>(DownloadEpisode::fromJson(episode));
        // The number within may be another; its download would then listen to nobody.
        read->episodeNumber = number;
        record.episodes[number] = std::move(read);
    }
    return record;
}
