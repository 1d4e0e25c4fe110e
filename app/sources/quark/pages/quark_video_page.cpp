#include "app/sources/quark/pages/quark_video_page.h"

#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "app/room/making/room_entry.h"
#include "app/room/making/room_import.h"
#include "app/room/making/source_rooms.h"
#include "app/room/record/room_playlist.h"
#include "app/room/record/room_readers.h"
#include "app/sources/quark/drive_texts.h"
#include "app/sources/quark/matching_subtitles.h"
#include "app/sources/quark/pages/video_facts.h"
#include "app/sources/quark/room_files.h"
#include "platform/text/amount_text.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

const QString unnamed = QStringLiteral("未命名视频");

/// As long as the name of a room may be.
QString roomNameOf(const QString& title) {
    return title.size() > 50 ? title.left(47) + QStringLiteral("...") : title;
}

} // namespace

void QuarkVideoPage::opened() {
    film_ = new QuarkFilm(*this, this);
    subtitles_ = new QuarkSubtitles(context(), this);
    subtitles_->start(fid_, found_);
    connect(film_, &QuarkFilm::changed, this, &QuarkVideoPage::noteFilm);
    connect(film_, &QuarkFilm::signInNeeded, this, &QuarkVideoPage::signInAgain);
    connect(subtitles_, &QuarkSubtitles::changed, this, &QuarkVideoPage::changed);
    emit opening();
    load();
}

void QuarkVideoPage::setPlayer(RoomPlayerHandle* player) {
    player_ = player;
    film_->setPlayer(player);
    emit playerChanged();
}

void QuarkVideoPage::noteFilm() {
    // For a new address the player forgets the sub-titles that were added to the one before.
    if (playingUrl_ != film_->url())
        playerSubtitles_ = subtitles_->forPlayer();
    playingUrl_ = film_->url();
    emit changed();
}

/// The person goes on where they stopped last, here or on another device.
milliseconds QuarkVideoPage::startingPlace() const {
    const Json here = watched_.savedPlace();
    const QDateTime since =
        here.is_null() ? QDateTime() : QDateTime::fromMSecsSinceEpoch(intAt(here, "timestamp"));
    const milliseconds elsewhere = film_->placeElsewhere(since);
    return elsewhere > 0ms ? elsewhere : watched_.savedPosition();
}

Task<> QuarkVideoPage::load() {
    isLoading_ = true;
    problem_.clear();
    emit stateChanged();
    emit changed();
    bool needsSignIn = false;
    try {
        const QString cookie = co_await app<QuarkDriveClient>().currentCookie();
        if (cookie.isEmpty())
            throw QuarkFailure(QuarkFailure::Kind::signInNeeded, QStringLiteral("您尚未登录，请先登录"));
        const Task<> preparing = prepareSubtitles();
        co_await film_->load(fid_);
        co_await preparing;
        playerSubtitles_ = subtitles_->forPlayer();
        watched_.open(record());
        film_->startAt(startingPlace());
    } catch (const QuarkFailure& failure) {
        needsSignIn = failure.kind() == QuarkFailure::Kind::signInNeeded;
        const bool isLost = failure.kind() == QuarkFailure::Kind::unreachable;
        problem_ = (isLost ? QStringLiteral("视频加载错误: ") : QString()) + failure.message();
        logLine(QStringLiteral("加载视频时出错: ") + failure.message());
    }
    isLoading_ = false;
    emit changed();
    emit stateChanged();
    if (needsSignIn)
        signInSoon();
}

Task<> QuarkVideoPage::prepareSubtitles() {
    const milliseconds latest = app<Clock>().elapsed() + patienceForSubtitles;
    if (!std::exchange(hasLooked_, true) && found_.isEmpty())
        co_await subtitles_->findBeside(folderId_, latest);
    co_await subtitles_->restorePick(latest);
}

/// The person first reads why.
Task<> QuarkVideoPage::signInSoon() {
    co_await app<Clock>().wait(500ms);
    co_await signIn();
}

Task<> QuarkVideoPage::signIn() {
    if (std::exchange(isSigningIn_, true))
        co_return;
    const QVariant answer = co_await app<Navigator>().open("QuarkLoginPage");
    isSigningIn_ = false;
    if (answer.toBool())
        co_await load();
    else
        emit closeRequested();
}

QString QuarkVideoPage::factLine() const {
    return film_ ? joinFacts({film_->qualityLabel(), formatQuarkDuration(film_->info().duration),
                              sizeText(double(film_->info().size))})
                 : QString();
}

QString QuarkVideoPage::sizeLabel() const {
    if (!film_)
        return {};
    const QuarkPlayInfo& info = film_->info();
    return info.size > 0           ? sizeText(double(info.size))
           : info.format.isEmpty() ? QStringLiteral("—")
                                   : info.format;
}

QVariantList QuarkVideoPage::facts() const {
    if (!film_)
        return {};
    const SubtitleFacts subtitles{int(subtitles_->entries().size()), subtitles_->currentText("name"),
                                  subtitles_->currentText("type")};
    return quarkVideoFacts(film_->info(), subtitles, fid_, film_->speed());
}

double QuarkVideoPage::lastProgress() const {
    if (!film_ || film_->info().duration < 1)
        return 0;
    return std::clamp(double(film_->info().lastPlayTime) / double(film_->info().duration), 0.0, 1.0);
}

QString QuarkVideoPage::lastPlace() const {
    return film_ ? QStringLiteral("上次播放到 ") + formatQuarkDuration(film_->info().lastPlayTime)
                 : QString();
}

Json QuarkVideoPage::record() const {
    const QuarkPlayInfo& info = film_->info();
    const QString size = info.width > 0 && info.height > 0
                             ? QStringLiteral("%1x%2").arg(info.width).arg(info.height)
                             : QString();
    Json record{{"title", title().trimmed()},
                {"videoUrl", contentUrl()},
                {"imageUrl", ""},
                {"description", QStringLiteral("夸克网盘")},
                {"subtitle", joinFacts({QStringLiteral("夸克网盘"), size, info.format.toUpper()})}};
    if (!folderId_.isEmpty())
        record["folderId"] = folderId_;
    if (!folderName_.isEmpty())
        record["folderName"] = folderName_;
    return record;
}

Task<> QuarkVideoPage::pickSubtitle() {
    const QVariantMap arguments{
        {"videoTitle", title()}, {"startFolderId", folderId_}, {"startFolderName", folderName_}};
    const QVariant answer = co_await app<Navigator>().open("QuarkSubtitlePicker", arguments);
    const QVariantMap picked = answer.toMap();
    if (picked.isEmpty())
        co_return;
    subtitles_->add(picked);
    if (player_)
        co_await player_->addDriveSubtitle(picked);
}

void QuarkVideoPage::notePlayerMessage(const QString& text) {
    static const QRegularExpression loaded(QStringLiteral("^外部字幕加载完成: (\\d+)/(\\d+)\\z"));
    logLine(QStringLiteral("播放器事件: ") + redactAddress(text));
    if (const auto match = loaded.match(text); match.hasMatch())
        app<Notices>().showInfoToast(
            QStringLiteral("已准备 %1 个外部字幕，当前加载 %2 个，可在播放器设置中切换")
                .arg(match.captured(2), match.captured(1)));
}

void QuarkVideoPage::copyFileId() {
    QGuiApplication::clipboard()->setText(fid_);
    app<Notices>().showInfoToast(QStringLiteral("已复制文件 ID"));
}

Json QuarkVideoPage::roomExtras() const {
    const QString source = QStringLiteral("quark://personal/") + queryComponent(fid_) +
                           QStringLiteral("?resolution=") +
                           queryComponent(quarkQualityCode(film_->quality()));
    const HttpHeaders headers = app<QuarkDriveClient>().mediaHeaders(film_->url());
    const Json sent{{"Cookie", headers.value("Cookie")}, {"Referer", headers.value("Referer")}};
    return {{"tag", "quark"},
            {"headers", jsonText(sent)},
            {"base_url", Json::array({source})},
            {"subtitles", subtitles_->forRooms()}};
}

Task<> QuarkVideoPage::makeRoom() {
    auto& notices = app<Notices>();
    if (film_->url().isEmpty())
        co_return notices.showWarningToast(QStringLiteral("请等待视频加载完成"));
    if (!app<AuthSession>().isSignedIn())
        co_return notices.showWarningToast(QStringLiteral("请先登录账号"));
    const QString name = roomNameOf(title().isEmpty() ? unnamed : title());
    Json video{{"video_url", film_->url()},
               {"video_urls", Json::array({{{"name", name}, {"url", film_->url()}}})},
               {"current_episode", 0},
               {"video_avatar", ""}};
    video.update(roomExtras());
    SourceRoom room{.title = QStringLiteral("创建新房间"),
                    .name = roomNameOf(title()),
                    .secret = secretOfDrive,
                    .note = QStringLiteral("夸克云盘视频: ") + title(),
                    .noteIcon = QStringLiteral("movie"),
                    .video = video,
                    .next = SourceRoom::Next::toast};
    co_await createSourceRoom(context(), std::move(room));
}

Task<> QuarkVideoPage::importIntoRoom() {
    if (film_->url().isEmpty())
        co_return app<Notices>().showWarningToast(QStringLiteral("请等待视频加载完成"));
    const QString name = title().isEmpty() ? unnamed : title();
    const Json extras = roomExtras();
    const Json entry{{"name", name}, {"url", film_->url()}, {"base_url", extras["base_url"][0]}};
    ImportToRoomRequest request{.videoUrl = film_->url(),
                                .title = name,
                                .tag = QStringLiteral("quark"),
                                .headers = extras["headers"],
                                .episodes = Json::array({entry}),
                                .editorEntries = Json::array({entry})};
    if (!extras["subtitles"].is_null())
        request.subtitles = extras["subtitles"];
    request.checkRoom = [&drive = app<QuarkDriveClient>()](const Json& room) {
        return mustOwnRoomFiles(drive, baseUrlsOf(valueAt(room, "base_url")));
    };
    co_await importToRoom(context(), std::move(request));
}
