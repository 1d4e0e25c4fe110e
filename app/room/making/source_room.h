#pragma once

#include "app/core/app_context.h"
#include "app/room/making/room_creation.h"
#include "platform/async/task.h"
#include "platform/text/json.h"

/// A new room for what a page is playing, or could. The person is asked for its name, how many may come and
/// who may find it; whatever else a source wants to know stands here:
///
///     SourceRoom room{.name = title,
///                     .video = {{"video_url", url}, {"video_urls", episodes}, {"tag", "webdav"}}};
///     co_await createSourceRoom(context, std::move(room));
struct SourceRoom {
    QString title;
    /// Below the title: "将使用 3 个视频".
    QString subtitle;
    /// Stands in the field for the name; more than 50 characters are cut.
    QString name;
    QString nameHint = QStringLiteral("请输入房间名称");
    /// What the room is called when the field is left empty; a name is needed without it.
    QString nameIfEmpty;

    int maxMembers = 100;
    /// The person picks one of these in place of typing a number.
    QList<int> memberChoices;
    /// What is not asked for stays at `maxMembers`, and private.
    bool asksForLimit = true;
    bool asksForPrivacy = true;
    /// Even a room for three and fewer may be open to all.
    bool maySmallBePublic = false;
    /// What the dialog says of a private room and of a public one, where the usual sentence does not do.
    QString privateText = {};
    QString publicText = {};
    /// What whoever enters gets along with the video: "你的网盘登录状态". The dialog says so of a public
    /// room.
    QString secret = {};

    /// Stands below the fields.
    QString note;
    QString noteIcon = QStringLiteral("info");

    /// Episodes to choose from; nothing is asked for one or none.
    struct Episodes {
        QStringList names;
        /// A second line for each: length or size. Rows in place of a grid.
        QStringList details = {};
        QList<int> chosen = {};
        int current = -1;
        int most = 0;
        bool isInClickOrder = false;
        bool isNeverEmpty = false;
    } episodes;

    /// A view that a feature has added to the Navigator, for a row of the source's own. It gets the property
    /// `form`, a SourceRoomForm: it writes its answer into `form.extra`, and holds the button with
    /// `form.isExtraPending`.
    QString extraView;
    QVariantMap extraArguments;
    QVariant extra;

    /// What the room plays, as the service takes it: "video_url", "video_urls", "current_episode",
    /// "video_avatar" and whatever else the source wants the room to know ("tag", "base_url", "headers",
    /// "subtitles").
    Json video = Json::object();

    struct Wishes {
        /// In the order in which the room plays them.
        QList<int> episodes;
        QVariant extra;
    };
    /// Finds out after "创建" what the room plays, where that takes time; in place of `video`. The form waits
    /// behind whatever dialog it shows, and stays open when it gives none, is cancelled or fails.
    std::function<Task<std::optional<Json>>(Wishes)> findVideo;

    /// Puts the video into a room that exists already; the dialog offers it where it is set.
    std::function<Task<>()> importInstead;

    enum class Next {
        enter,
        /// Says so, with a button that leads there.
        toast,
        /// Shows the code, to be sent to friends.
        code,
    };
    Next next = Next::enter;
    /// %1 is the room's code, %2 the number of its episodes.
    QString toast = QStringLiteral("房间创建成功，房间码：%1");
    /// No button when empty.
    QString toastButton = QStringLiteral("前往房间");
    RoomCreatedTexts codeTexts;
};

/// Asks, makes the room and does what comes next. Gives the room's record once all that is over, none when
/// the person has thought better of it. Says so when nobody is signed in.
Task<std::optional<Json>> createSourceRoom(AppContext& context, SourceRoom room);
