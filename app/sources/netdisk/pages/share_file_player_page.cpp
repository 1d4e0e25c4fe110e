#include "app/sources/netdisk/pages/share_file_player_page.h"

#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "app/room/making/room_entry.h"
#include "app/room/making/room_import.h"
#include "app/room/making/source_room.h"
#include "app/sources/netdisk/netdisk_sources.h"
#include "app/sources/netdisk/share_drives.h"
#include "platform/text/log.h"

#include <QClipboard>
#include <QGuiApplication>

void ShareFilePlayerPage::opened() {
    watched_.open(record(), QStringLiteral("netdisk:") + drive_ + ':' + file_.fileId);
    film_.startAt(watched_.savedPosition());
    film_.noteAddress();
    connect(&film_, &ContinuedFilm::addressEnded, this, &ShareFilePlayerPage::renewAddress);
    isReady_ = true;
    emit changed();
}

QString ShareFilePlayerPage::driveName() const {
    const ShareDrive* drive = findShareDrive(drive_);
    return drive ? drive->name : QStringLiteral("网盘");
}

Json ShareFilePlayerPage::record() const {
    Json record{
        {"title", file_.fileName}, {"videoUrl", QStringLiteral("netdisk://") + drive_ + '/' + file_.fileId},
        {"imageUrl", ""},          {"description", driveName()},
        {"subtitle", driveName()}, {"sourceType", "netdisk"},
        {"provider", drive_}};
    file_.writeTo(record);
    return record;
}

void ShareFilePlayerPage::copyAddress() {
    QGuiApplication::clipboard()->setText(source_.url);
    app<Notices>().showSuccessToast(QStringLiteral("播放地址已复制"));
}

Task<> ShareFilePlayerPage::askForQuality() {
    if (!canSwitchQuality())
        co_return;
    QVariantList variants;
    for (const NetdiskPlayVariant& variant : source_.variants)
        variants.append(QVariant::fromValue(variant));
    const QVariantMap arguments{{"variants", variants}, {"playingUrl", source_.url}};
    const QVariant answer = co_await app<Navigator>().open("ShareQualitySheet", arguments);
    const int choice = answer.isValid() ? answer.toInt() : -1;
    if (choice < 0 || choice >= int(source_.variants.size()))
        co_return;
    const NetdiskPlayVariant& chosen = source_.variants[size_t(choice)];
    if (chosen.url == source_.url)
        co_return;
    film_.holdPlace();
    source_.play(chosen);
    emit changed();
}

Task<> ShareFilePlayerPage::renewAddress() {
    const ShareDrive* drive = findShareDrive(drive_);
    if (!drive)
        co_return;
    NetdiskPlaySource found;
    try {
        found = co_await latest_(drive->findPlaySource(context(), file_));
    } catch (const Failure& failure) {
        // The player has said that it cannot go on, and offers another try.
        logLine(QStringLiteral("无法更新播放地址: ") + failure.message());
        co_return;
    }
    const NetdiskPlayVariant* playing = source_.playingVariant();
    const auto same =
        std::ranges::find(found.variants, playing ? playing->label : QString(), &NetdiskPlayVariant::label);
    if (same != found.variants.end())
        found.play(*same);
    source_ = found;
    film_.noteAddress();
    emit changed();
}

Task<std::optional<Json>> ShareFilePlayerPage::buildRoomFields() {
    QString origin;
    try {
        origin = co_await app<NetdiskSourceService>().roomSource(file_, source_, drive_);
    } catch (const NetdiskError& error) {
        app<Notices>().showWarningToast(error.message());
        co_return std::nullopt;
    }
    Json fields{{"video_url", source_.url},
                {"video_urls", Json::array({{{"name", file_.fileName}, {"url", source_.url}}})},
                {"video_avatar", ""},
                {"video_name", file_.fileName},
                {"current_episode", 0},
                {"tag", drive_},
                {"base_url", Json::array({origin})}};
    if (!source_.headers.isEmpty())
        fields["headers"] = jsonText(variantToJson(source_.headers));
    co_return fields;
}

Task<> ShareFilePlayerPage::makeRoom() {
    const QString plainName = withoutExtension(file_.fileName).trimmed();
    SourceRoom room{.title = QStringLiteral("创建房间"),
                    .nameHint = QStringLiteral("比如：周五电影夜"),
                    .nameIfEmpty = plainName.isEmpty() ? QStringLiteral("一起看") : plainName,
                    .maxMembers = 10,
                    .memberChoices = {2, 5, 10, 20, 50, 100},
                    .privateText = QStringLiteral("只有拿到房间码的人可以加入"),
                    .publicText = QStringLiteral("公开房间会出现在「大家在看」"),
                    .note = driveName() + QStringLiteral(" · ") + file_.fileName,
                    .noteIcon = QStringLiteral("movie"),
                    .next = SourceRoom::Next::code};
    room.findVideo = [this](const SourceRoom::Wishes&) { return buildRoomFields(); };
    room.codeTexts.message = QStringLiteral("把房间码发给 TA，就能一起看。");
    room.codeTexts.hasMoreActions = true;
    co_await createSourceRoom(context(), std::move(room));
}

Task<> ShareFilePlayerPage::importIntoRoom() {
    auto& notices = app<Notices>();
    if (!app<AuthSession>().isSignedIn())
        co_return notices.showWarningToast(QStringLiteral("请先登录账号"));
    std::optional<Json> video;
    try {
        Task<std::optional<Json>> building = buildRoomFields();
        video = co_await runWithProgressDialog(context(), QStringLiteral("正在准备视频"), std::move(building),
                                               true);
    } catch (const Failure& failure) {
        notices.showErrorToast(QStringLiteral("导入失败: ") + failure.message());
    }
    if (!video)
        co_return;
    const Json entry{
        {"name", file_.fileName}, {"url", source_.url}, {"base_url", valueAt(*video, "base_url")[0]}};
    ImportToRoomRequest request{.videoUrl = source_.url,
                                .title = file_.fileName,
                                .tag = drive_,
                                .episodes = Json::array({entry}),
                                .editorEntries = Json::array({entry})};
    if (video->contains("headers"))
        request.headers = (*video)["headers"];
    co_await importToRoom(context(), std::move(request));
}
