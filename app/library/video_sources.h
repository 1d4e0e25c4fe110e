#pragma once

#include "app/core/app_context.h"
#include "app/library/library_item.h"
#include "platform/async/task.h"

/// What can be told of an address without asking its host.
enum class AddressState {
    good,
    /// The video plays, though perhaps without the sound that belongs to it.
    soundless,
    /// It plays, but not much longer.
    ending,
    over
};

/// One place where videos come from, and all that the rest of the client needs to know of it. Its front door
/// adds it; its links, rooms and library records then work everywhere:
///
///     VideoSource drive{.id = "cloud", .name = "云盘", .tone = "drive", .scheme = "cloud://"};
///     drive.links = {.isOwn = isCloudLink, .page = sharePage, .hasPasscode = true};
///     drive.records.open = openCloudLibraryItem;
///     context.get<VideoSources>().add(std::move(drive));
struct VideoSource {
    /// Names the source, and is the "tag" of its rooms.
    QString id;
    /// What people call it: "夸克网盘".
    QString name;
    /// Stands where one of its films has no picture.
    QString icon = QStringLiteral("movie");
    /// Which colours it has: "drive", "site", "anime", "server", "room" or "plain". Each page draws the tones
    /// in its own way.
    QString tone = QStringLiteral("plain");

    /// How addresses begin that only this source understands: its id and "://", or "netdisk://" for the
    /// drives that share one. Rooms keep them in "base_url", since the addresses that play expire, and tell
    /// by them whose cookies they have.
    QString scheme;
    /// Its web addresses contain one of these. A room's "base_url" may name such an address too; where its
    /// films need cookies, `sourceNameOf` (`room/record/room_sources.h`) has to know them.
    QStringList domains;

    /// The links that people send each other.
    struct Links {
        /// Those that contain one of the source's domains when there is no such function.
        std::function<bool(const QString& link)> isOwn;
        /// Opened with "link", or with nothing where there is a `pasteHint`. Empty for a source that has no
        /// page for links.
        QString page;
        /// The page also gets a "passcode", empty when none came with the link.
        bool hasPasscode = false;
        /// For a page that wants the link pasted: told once it is on the clipboard.
        QString pasteHint;
        /// Asked after all others, since it takes more than its own.
        bool isAskedLast = false;
    } links;

    /// Its favourites and entries of the history.
    struct Records {
        /// Their "sourceType"; the source's id when empty. Where sources share one, a record names its own in
        /// "provider".
        QString type;
        /// The name on their cards; that of the source when empty.
        QString name;
        /// The member of a record that holds a better one.
        const char* nameKey = nullptr;
        /// Opens the page that plays the record, and is done when that is closed again. The page itself knows
        /// where the person stopped. A failure reaches them as "加载详情失败: "; other messages are the
        /// opener's own. Without one a record is shown as a plain video, unless its address is of the
        /// source's scheme.
        std::function<Task<>(AppContext& context, LibraryItem item)> open;
    } records;

    /// What becomes of a room when its addresses expire. The room asks; nobody else has to.
    struct Renewal {
        /// The word for it in what the service and a room tell each other: "quark" stands for the message
        /// "quark_refresh" and the address "refresh_quark_url". Empty where addresses last.
        QString kind;
        /// In notices: "夸克".
        QString name;
        /// Where the client itself finds new addresses, both are set; else the service does it. `room` is its
        /// whole record with "base_url", "headers" and "last_url_update"; `episode` counts from 0.
        std::function<AddressState(const Json& room, int episode, const QDateTime& now)> addressState;
        /// Gives the entry of "video_urls" with its new addresses. Fails with NotRenewable where asking
        /// again, or asking the service, is in vain.
        std::function<Task<Json>(Json room, int episode, bool isForced)> renew;
    } renewal;

    const QString& recordType() const { return records.type.isEmpty() ? id : records.type; }
    bool takesLink(const QString& link) const;
    /// Whether this is where the address comes from, by scheme or domain.
    bool isOrigin(const QString& address) const;
};

/// The episode can never be played here: its region is blocked, its share is gone.
class NotRenewable : public Failure {
public:
    using Failure::Failure;
};

/// What a source has to say about itself on the pages that lead to it.
struct SourceState {
    bool isConnected = false;
    /// None until its rules have been read.
    std::optional<int> ruleCount;

    bool operator==(const SourceState&) const = default;
};

/// What is known of every source, whether or not this client has its feature: rooms and records come from
/// other clients too. A record here ends with the folder that brings it.
std::vector<VideoSource> knownVideoSources();

/// Every source that this client knows. App-wide.
class VideoSources : public QObject {
    Q_OBJECT

public:
    VideoSources()
        : sources_(knownVideoSources()) {}

    /// Takes the place of one with the same id. Only at start-up: those handed out are kept.
    void add(VideoSource source);

    /// Null where no source is meant or known.
    const VideoSource* find(const QString& id) const;
    const VideoSource* ofLink(const QString& link) const;
    const VideoSource* ofRecord(const LibraryItem& item) const;
    /// Of a room whose addresses expire: by its tag or by where any of its episodes comes from.
    const VideoSource* renewableOf(const Json& room) const;

    /// What people call the source of a room's video: "夸克网盘", the tag itself when it is unknown,
    /// "视频链接" for a room without one.
    QString roomSourceLabel(const QString& tag) const;
    /// The same on a card of the library: "Emby", the name of a plugin, "直链" for an address that expires.
    QString sourceLabel(const LibraryItem& item) const;
    SourceState state(const QString& id) const { return states_.value(id); }
    void setState(const QString& id, SourceState state);

signals:
    void stateChanged();

private:
    std::vector<VideoSource> sources_;
    QHash<QString, SourceState> states_;
};
