/*
 * Lists the televisions on the network and sends them a video. Opening the picker connects it to
 * the shared discovery, shows the devices already known and starts a scan; later changes refresh
 * the visible list. Choosing a row casts to that device and reports the outcome in a banner. The
 * room's dialog supplies address, title and the need for headers, taken from the room's record.
 */
#include "app/cast/cast_picker.h"

#include "app/ui/overlays/operation_dialog.h"
#include "platform/text/log.h"

namespace {

constexpr auto scanningShows = 30s;

/// The room's current episode, counted from 0 and kept within its list; none without a list.
std::optional<int> currentEpisode(const Json& room) {
    // With 3 episodes a current one of 7 becomes 2, and -1 becomes 0, so callers may index the
    // list without a check.
    const int count = int(listAt(room, "video_urls").size());
    if (count == 0)
        return {};
    return std::clamp(int(numberAt(room, "current_episode")), 0, count - 1);
}

} // namespace

DlnaDevices filterCastDevices(const DlnaDevices& devices) {
    DlnaDevices visible;
    // Matches the exact spelling "Wireless", in upper and lower case as written; the other devices
    // keep their order.
    for (const DlnaDevice& device : devices)
        if (!device.description.friendlyName.contains(QStringLiteral("Wireless")))
            visible.push_back(device);
    return visible;
}

CastPicker::~CastPicker() {
    // Unset when no scan got hold of the discovery, and then there is nothing to give back.
    if (!held_)
        return;
    // Its last word is for the others.
    disconnect(held_, nullptr, this, nullptr);
    held_->release();
}

void CastPicker::opened() {
    auto& discovery = app<DlnaDiscoveryHandle>();
    // The timer must exist before scanDevices() starts it. When it runs out, changed() lets the
    // view ask again whether a scan is running.
    scanTimer_ = std::make_unique<Timer>(app<Clock>(), [this] { emit changed(); });
    connect(&discovery, &DlnaDiscoveryHandle::changed, this, &CastPicker::showDevices);
    // Devices found before are shown at once, without waiting for the scan.
    showDevices();
    scanDevices();
}

void CastPicker::showDevices() {
    visible_ = filterCastDevices(app<DlnaDiscoveryHandle>().devices());
    emit changed();
}

// Same order as visible_, so the index of a name is the row that cast() expects.
QStringList CastPicker::deviceNames() const {
    QStringList names;
    for (const DlnaDevice& device : visible_)
        names.append(device.description.friendlyName);
    return names;
}

Task<> CastPicker::scanDevices() {
    if (isScanning())
        co_return;
    try {
        auto& discovery = app<DlnaDiscoveryHandle>();
        // Acquired once for the life of the picker, and released in the destructor. held_ is set
        // after the wait, so a failed attempt leaves it empty and the next scan tries again.
        if (!held_) {
            co_await discovery.acquire();
            held_ = &discovery;
        }
        scanTimer_->once(scanningShows);
        showDevices();
    } catch (const std::exception& error) {
        const QString text =
            inLanguage({"扫描设备失败: ", "The network cannot be searched: "}) + errorText(error);
        logLine(text);
        tellScanFailure(text);
    }
}

void CastPicker::cast(int row) {
    // A row that no longer exists, say after the list became shorter, is ignored.
    if (row >= 0 && row < int(visible_.size()))
        castToDevice(visible_[size_t(row)]);
}

// Takes the device by value, since visible_ may be replaced while the cast is under way.
Task<> CastPicker::castToDevice(DlnaDevice device) {
    // Read once at the start, so that the cast and the hint in the result speak of the same
    // address.
    const QString url = castUrl();
    auto& notices = app<Notices>();
    if (url.isEmpty()) {
        notices.showErrorToast(inLanguage({"当前没有可投屏的播放地址", "There is nothing to cast"}));
        co_return;
    }
    const QString name = device.description.friendlyName;
    try {
        OperationDialog progress(app<Navigator>(),
                                 inLanguage({"正在连接到设备...", "Connecting to the device…"}));
        // A television that is turned away by the host believes for a moment that it plays. Some also leave out
        // the password that stands in an address.
        const bool mayBeTurnedAway = needsRequestHeaders() || !QUrl(url).userInfo().isEmpty();
        const milliseconds proof = mayBeTurnedAway ? 2s : 0s;
        const Task<DlnaCastResult> casting =
            app<DlnaCastController>().castTo(device, url, castTitle(), proof);
        const DlnaCastResult result = co_await casting;
        progress.close();
        const bool isPlaying = result.state == DlnaCastState::playing;
        // Put together before the route is closed, as it still asks this dialog about headers.
        const QString text = resultText(result, name, url);
        if (route_)
            route_->close();
        notices.showBanner(text, isPlaying ? SnackTone::success : SnackTone::warning);
    } catch (const std::exception& error) {
        notices.showBanner(inLanguage({"投屏失败: ", "Casting failed: "}) + errorText(error),
                           SnackTone::error);
    }
}

QString CastPicker::resultText(const DlnaCastResult& result, const QString& deviceName,
                               const QString& url) const {
    if (result.state == DlnaCastState::playing)
        return inLanguage({"已开始投屏到 ", "Now playing on "}) + deviceName;
    // Not playing has two forms: the television named a state, which is put in the text, or it
    // named none.
    const QString text = result.lastTransportState
                             ? inLanguage({"电视已收到指令，但未开始播放（状态：%1）",
                                           "The television has the video but does not play it (%1)"})
                                   .arg(*result.lastTransportState)
                             : inLanguage({"已发送投屏指令，但电视未返回播放状态",
                                           "The television has the video and does not say whether it plays"});
    const TextPair hint = castCompatibilityHint(url, needsRequestHeaders());
    // The hint is joined on only when there is one, so the text does not end in a separator.
    return hint.isEmpty() ? text : text + inLanguage({"；", ": "}) + inLanguage(hint);
}

QString RoomCastDialog::castUrl() const {
    // What is playing now goes before the episode in the room's record.
    return playingUrl_.isEmpty() ? currentEpisodeUrl(room_) : playingUrl_;
}

QString RoomCastDialog::castTitle() const { return roomCastTitle(room_); }

bool RoomCastDialog::needsRequestHeaders() const {
    const Json& headers = valueAt(room_, "headers");
    // Headers may be a text or a structure. A text of blanks counts as none, as does an empty or
    // missing structure.
    return headers.is_string() ? !textAt(room_, "headers").trimmed().isEmpty() : !headers.empty();
}

QString currentEpisodeUrl(const Json& room) {
    // An episode without an address falls through to the room's own "video_url", as does a room
    // without a list.
    if (const auto episode = currentEpisode(room))
        if (const QString url = textAt(room["video_urls"][size_t(*episode)], "url"); !url.isEmpty())
            return url;
    return textAt(room, "video_url");
}

QString roomCastTitle(const Json& room) {
    const QString name = textAt(room, "name").trimmed();
    const QString title = name.isEmpty() ? QStringLiteral("投屏") : name;
    const auto episode = currentEpisode(room);
    // With a single episode the room's name is enough.
    if (!episode || room["video_urls"].size() < 2)
        return title;
    const QString episodeName = textAt(room["video_urls"][size_t(*episode)], "name").trimmed();
    // The index counts from 0 and people from 1: index 0 without a name becomes 第1集.
    return title + QStringLiteral(" - ") +
           (episodeName.isEmpty() ? QStringLiteral("第%1集").arg(*episode + 1) : episodeName);
}
