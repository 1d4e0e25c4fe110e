/*
 * Plays one video whose address, title and details QML sets as properties, and offers it to a new
 * or an existing room. The details become label and value pairs for display. The full address goes
 * into the rooms, while the shown one and the one given to the watched video are redacted.
 */
#include "app/sources/webdav/webdav_player_page.h"

#include "app/core/notices.h"
#include "app/room/making/room_import.h"
#include "app/room/making/source_room.h"
#include "app/sources/webdav/webdav_addresses.h"
#include "platform/text/amount_text.h"
#include "platform/text/url_text.h"

namespace {

struct Fact {
    const char* key;
    const char* label;
    const char* unit;
};

void addFacts(QVariantList& facts, const QVariantMap& info, std::initializer_list<Fact> wanted) {
    // A missing key yields an empty text, so unknown details leave no row. The rows follow the
    // order of the wanted list, not of the map.
    for (const Fact& fact : wanted)
        if (const QString value = info.value(fact.key).toString(); !value.isEmpty())
            facts.append(QVariantMap{{"label", QString::fromUtf8(fact.label)},
                                     {"value", value + QString::fromUtf8(fact.unit)}});
}

} // namespace

void WebDavPlayerPage::opened() {
    // The address holds the password, and some servers sign it anew each time.
    watched_.openUnlisted(title_, shownUrl());
}

QVariantList WebDavPlayerPage::facts() const {
    // Works on a copy, because the size is replaced by readable text and info_ must keep the
    // number.
    QVariantMap info = info_;
    // 1920 and 1080 become "1920x1080"; with only one of them known there is no resolution row.
    if (info.contains("width") && info.contains("height"))
        info["resolution"] = info["width"].toString() + 'x' + info["height"].toString();
    if (info.contains("size"))
        info["size"] = sizeText(info["size"].toDouble(), {2});
    QVariantList facts;
    addFacts(facts, info,
             {{"duration", "时长", "秒"},
              {"resolution", "分辨率", ""},
              {"size", "大小", ""},
              {"format", "格式", ""},
              {"codec", "视频编码", ""},
              {"fps", "帧率", " fps"},
              {"bitrate", "码率", " kbps"}});
    return facts;
}

QVariantList WebDavPlayerPage::audioFacts() const {
    QVariantList facts;
    // Without an "audio" entry this is an empty map, and the list stays empty.
    addFacts(facts, info_["audio"].toMap(),
             {{"codec", "音频编码", ""}, {"bitrate", "音频码率", " kbps"}, {"channels", "声道数", ""}});
    return facts;
}

QString WebDavPlayerPage::shownUrl() const { return redactAddress(url_); }

void WebDavPlayerPage::openCreateRoom() {
    if (url_.isEmpty())
        return app<Notices>().showSnackBar(QStringLiteral("请等待视频加载完成"));
    // The episode name holds at most 50 characters: a title of 51 is cut to 47 and three dots, one
    // of 50 stays whole. The room's own name is not cut.
    const Json episode{{"name", title_.size() > 50 ? title_.left(47) + "..." : title_}, {"url", url_}};
    SourceRoom room{.title = QStringLiteral("创建新房间"),
                    .name = title_,
                    .maySmallBePublic = true,
                    .note = QStringLiteral("WebDAV视频: ") + title_,
                    .noteIcon = QStringLiteral("movie"),
                    .video = {{"video_url", url_},
                              {"video_urls", Json::array({episode})},
                              {"current_episode", 0},
                              {"video_avatar", ""},
                              {"tag", "webdav"}},
                    .next = SourceRoom::Next::code};
    // The room's address is handed out with the login inside, so the room has to name what it
    // gives away.
    if (hasPassword(url_))
        room.secret = secretOfServer;
    room.codeTexts.hasMoreActions = true;
    room.codeTexts.title = QStringLiteral("创建成功");
    room.codeTexts.message = QStringLiteral("房间创建成功！");
    createSourceRoom(context(), std::move(room));
}

void WebDavPlayerPage::importToRoom() {
    if (url_.isEmpty())
        return app<Notices>().showWarningToast(QStringLiteral("请等待视频加载完成"));
    ImportToRoomRequest request{.videoUrl = url_, .title = title_, .tag = QStringLiteral("webdav")};
    // The same file once more as an entry for the editor, here with its whole title.
    const Json entry{{"name", title_}, {"url", url_}};
    request.editorEntries.push_back(entry);
    ::importToRoom(context(), std::move(request));
}
