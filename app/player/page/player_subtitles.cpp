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
    const auto isIn = [&file](const ExternalSubtitles& store) {
        return std::any_of(store.files.begin(), store.files.end(),
                           [&file](const QString& known) { return known == file; });
    };
    return isIn(ofThisPlayer_) || isIn(ofKnownFilms_);
}

void PlayerSubtitles::openFilm(int episode) {
    const PlayerParameters& host = context_.host;
    // Without a name of its own a film is one with its address.
    const QString film =
        host.filmId.isEmpty() ? QStringLiteral("%1 %2").arg(episode).arg(host.videoUrl) : host.filmId;
    film_ = &store().films[film];
    ++run_;
    setSelected(-1);
}

Task<> PlayerSubtitles::loadExternalSubtitles(int episode) {
    openFilm(episode);
    episode_ = episode;
    given_ = context_.host.subtitles;
    isOneMissing_ = false;
    std::vector<Entry>& entries = film_->entries;
    std::erase_if(entries, [](const Entry& entry) { return entry.isHosts; });
    std::vector<Entry> given;
    for (const QVariant& entry : given_) {
        given.push_back(entryOf(entry.toMap()));
        given.back().isHosts = true;
    }
    entries.insert(entries.begin(), given.begin(), given.end());
    emit changed();
    const bool isChosen = co_await showChoice();
    if (!isChosen && !given.empty())
        co_await loadHosts();
    takeNewAddresses();
}

void PlayerSubtitles::takeNewAddresses() {
    if (isOneMissing_ && given_ != context_.host.subtitles)
        loadExternalSubtitles(episode_);
}

Task<> PlayerSubtitles::changeEpisode(int index) {
    openFilm(index);
    co_await showChoice();
}

Task<bool> PlayerSubtitles::showChoice() {
    using enum FilmSubtitles::Choice;
    const Entry wanted = film_->chosen;
    const FilmSubtitles::Choice choice = film_->choice == none && isOff_ ? off : film_->choice;
    if (choice == off && context_.core->features().tracks)
        context_.core->selectSubtitleTrack(QStringLiteral("no"));
    if (choice != external)
        co_return choice != none;
    // The addresses of the host's run out with the film's.
    const auto found = std::ranges::find_if(film_->entries, [&wanted](const Entry& entry) {
        return entry.url == wanted.url || (entry.isHosts && wanted.isHosts && entry.title == wanted.title);
    });
    if (found == film_->entries.end())
        co_return false;
    co_await select(int(found - film_->entries.begin()));
    co_return true;
}

Task<> PlayerSubtitles::loadHosts() {
    const std::vector<Entry> entries = film_->entries;
    const auto count = int(std::ranges::count_if(entries, &Entry::isHosts));
    const PlayerCoreFeatures features = context_.core->features();
    int loaded = 0;
    const int run = ++run_;
    if (!features.tracks)
        emit context_.host.message(QStringLiteral("当前播放器内核不支持外部字幕"));
    for (int index = 0; features.tracks && index < count; ++index) {
        if (entries[size_t(index)].url.isEmpty())
            continue;
        const bool isThere = co_await load(entries[size_t(index)]);
        // The person chose one meanwhile, or another source is on.
        if (run != run_)
            co_return;
        if (isThere) {
            ++loaded;
            setSelected(index);
        }
        if (features.oneExternalSubtitle)
            break;
    }
    emit context_.host.message(QStringLiteral("外部字幕加载完成: %1/%2").arg(loaded).arg(count));
}

void PlayerSubtitles::setSelected(int index) {
    selected_ = index;
    emit changed();
}

void PlayerSubtitles::choose(int index) {
    isOff_ = false;
    film_->choice = FilmSubtitles::Choice::external;
    film_->chosen = film_->entries[size_t(index)];
    setSelected(index);
}

void PlayerSubtitles::deselect(bool isOff) {
    ++run_;
    isOff_ = isOff;
    film_->choice = isOff ? FilmSubtitles::Choice::off : FilmSubtitles::Choice::ofMedia;
    setSelected(-1);
}

Task<> PlayerSubtitles::select(int index) {
    if (index < 0 || index >= int(entries().size()))
        co_return;
    const Entry entry = entries()[size_t(index)];
    const int run = ++run_;
    logLine(QStringLiteral("切换外部字幕: index=%1, title=%2").arg(index).arg(entry.title));
    const bool isThere = co_await load(entry);
    if (isThere && run == run_)
        choose(index);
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
    std::vector<Entry>& entries = film_->entries;
    const auto known = std::ranges::find_if(entries, [&entry](const Entry& other) {
        return other.url == entry.url || (!entry.fid.isEmpty() && other.fid == entry.fid);
    });
    const auto index = int(known - entries.begin());
    if (known == entries.end())
        entries.push_back(entry);
    choose(index);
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
            throw Cancelled();
        co_await context_.core->addSubtitle(file, title, entry.language);
    } catch (const Failure& error) {
        isOneMissing_ = isOneMissing_ || entry.isHosts;
        logLine(QStringLiteral("从URL加载字幕失败: ") + redactAddress(error.message()));
        emit context_.host.message(QStringLiteral("从URL加载字幕失败: ") + error.message());
        co_return false;
    }
    emit context_.host.message(QStringLiteral("从URL加载字幕成功: ") + title);
    co_return true;
}

Task<QString> PlayerSubtitles::fileFor(Entry entry) {
    ExternalSubtitles& store = this->store();
    const QString known = store.files.value(entry.url);
    if (QFileInfo::exists(known))
        co_return known;
    const QString base = store.newFile();
    const auto local = localFileForPath(entry.url);
    QString file;
    if (local && entry.isPersonsOwn) {
        file = co_await convertLocalSubtitle(local->filePath(), base);
    } else {
        const SubtitleAddress address{.url = entry.url, .title = entry.title, .headers = entry.headers};
        file = co_await downloadSubtitle(&http_, address, base);
    }
    store.files.insert(entry.url, file);
    co_return file;
}
