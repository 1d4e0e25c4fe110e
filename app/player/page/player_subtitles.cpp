#include "app/player/page/player_subtitles.h"

#include "app/player/subtitles/subtitle_file.h"
#include "platform/http/http_client.h"
#include "platform/text/local_path.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QUrl>

namespace {

PlayerSubtitles::Entry entryOf(const QVariantMap& map) {
    return {.url = map.value("url").toString(),
            .title = map.value("title").toString(),
            .fid = map.value("fid").toString(),
            .language = map.value("language").toString(),
            .headers = map.value("headers").toString()};
}

} // namespace

bool PlayerSubtitles::isLoaded(const QString& file) const {
    return std::any_of(files_.begin(), files_.end(), [&](const QString& known) { return known == file; });
}

Task<> PlayerSubtitles::loadExternalSubtitles(int episode) {
    changeEpisode(episode);
    if (std::exchange(source_, context_.host.videoUrl) != context_.host.videoUrl) {
        entries_.clear();
        ofOtherEpisodes_.clear();
    }
    std::erase_if(entries_, [](const Entry& entry) { return entry.isHosts; });
    const QVariantList& given = context_.host.subtitles;
    std::vector<Entry> entries;
    for (const QVariant& entry : given)
        entries.push_back(entryOf(entry.toMap()));
    for (Entry& entry : entries)
        entry.isHosts = true;
    entries_.insert(entries_.begin(), entries.begin(), entries.end());
    deselect();
    if (entries.empty())
        co_return;

    const PlayerCoreFeatures features = context_.core->features();
    int loaded = 0;
    const int run = ++run_;
    if (!features.tracks)
        emit context_.host.message(QStringLiteral("当前播放器内核不支持外部字幕"));
    for (int index = 0; features.tracks && index < int(entries.size()); ++index) {
        if (entries[size_t(index)].url.isEmpty())
            continue;
        const bool isThere = co_await load(entries[size_t(index)]);
        // The person chose one meanwhile, or another source is on.
        if (run != run_)
            co_return;
        if (isThere) {
            ++loaded;
            selected_ = index;
            emit changed();
        }
        if (features.oneExternalSubtitle)
            break;
    }
    emit context_.host.message(
        QStringLiteral("外部字幕加载完成: %1/%2").arg(loaded).arg(int(entries.size())));
}

void PlayerSubtitles::changeEpisode(int index) {
    if (index != episode_) {
        ofOtherEpisodes_[std::exchange(episode_, index)] = std::move(entries_);
        entries_ = std::move(ofOtherEpisodes_[index]);
    }
    deselect();
}

void PlayerSubtitles::deselect() {
    ++run_;
    selected_ = -1;
    emit changed();
}

Task<> PlayerSubtitles::select(int index) {
    if (index < 0 || index >= int(entries_.size()))
        co_return;
    const Entry entry = entries_[size_t(index)];
    const int run = ++run_;
    logLine(QStringLiteral("切换外部字幕: index=%1, title=%2").arg(index).arg(entry.title));
    const bool isThere = co_await load(entry);
    if (!isThere || run != run_)
        co_return;
    selected_ = index;
    emit changed();
}

Task<> PlayerSubtitles::addSubtitleFromUrl(QString address) {
    address = address.trimmed();
    if (address.isEmpty())
        co_return;
    const auto file = localFileForPath(address);
    const QString name = file ? file->fileName() : QUrl(address).fileName(QUrl::FullyDecoded).trimmed();
    const Entry entry{
        .url = address, .title = name.isEmpty() ? QStringLiteral("外部字幕") : name, .isPersonsOwn = true};
    const bool isThere = co_await addExternalSubtitle(entry);
    tell(isThere ? QStringLiteral("已加载字幕: ") + entry.title : QStringLiteral("字幕加载失败，请检查链接"));
}

void PlayerSubtitles::tell(const QString& text) {
    notices_.dismiss();
    notices_.showSnackBar(text, 2000);
}

Task<> PlayerSubtitles::addDriveSubtitle(QVariantMap picked) {
    if (picked.isEmpty())
        co_return;
    Entry entry = entryOf(picked);
    if (entry.title.isEmpty())
        entry.title = QStringLiteral("网盘字幕");
    QString result = QStringLiteral("网盘字幕直链无效");
    if (!entry.url.isEmpty()) {
        const bool isThere = co_await addExternalSubtitle(entry);
        result = (isThere ? QStringLiteral("已加载网盘字幕: ") : QStringLiteral("网盘字幕加载失败: ")) +
                 entry.title;
    }
    emit context_.host.message(result);
    tell(result);
}

Task<bool> PlayerSubtitles::addExternalSubtitle(Entry entry) {
    const int run = ++run_;
    const bool isThere = co_await load(entry);
    if (!isThere || run != run_)
        co_return isThere;
    const auto known = std::find_if(entries_.begin(), entries_.end(), [&entry](const Entry& other) {
        return other.url == entry.url || (!entry.fid.isEmpty() && other.fid == entry.fid);
    });
    selected_ = int(known - entries_.begin());
    if (known == entries_.end())
        entries_.push_back(entry);
    emit changed();
    co_return true;
}

Task<bool> PlayerSubtitles::load(Entry entry) {
    const QString title = entry.title.isEmpty() ? QStringLiteral("External Subtitle") : entry.title;
    try {
        if (!context_.core->features().tracks)
            throw Failure(QStringLiteral("当前播放器内核不支持外部字幕"));
        const int run = run_;
        const QString file = co_await fileFor(entry);
        if (run != run_)
            co_return false;
        co_await context_.core->addSubtitle(file, title, entry.language);
    } catch (const Failure& error) {
        logLine(QStringLiteral("从URL加载字幕失败: ") + redactAddress(error.message()));
        emit context_.host.message(QStringLiteral("从URL加载字幕失败: ") + error.message());
        co_return false;
    }
    emit context_.host.message(QStringLiteral("从URL加载字幕成功: ") + title);
    co_return true;
}

Task<QString> PlayerSubtitles::fileFor(Entry entry) {
    const QString known = files_.value(entry.url);
    if (QFileInfo::exists(known))
        co_return known;
    // Titles and addresses come from outside: none of them names a file.
    if (!folder_)
        folder_.emplace();
    const QString base = folder_->filePath(QStringLiteral("subtitle-%1").arg(++written_));
    const auto local = localFileForPath(entry.url);
    QString file;
    if (local && entry.isPersonsOwn) {
        file = co_await convertLocalSubtitle(local->filePath(), base);
    } else {
        const SubtitleAddress address{.url = entry.url, .title = entry.title, .headers = entry.headers};
        file = co_await downloadSubtitle(&http_, address, base);
    }
    files_.insert(entry.url, file);
    co_return file;
}
