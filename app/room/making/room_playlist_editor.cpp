/*
 * Lets the person reorder, rename, add and remove a room's episodes in a draft, and gives the
 * outcome as the answer when the view closes. Saving is left to whoever opened the editor; only a
 * renewed address is in the room at once, and its record is kept for the answer. Questions about
 * an entry hold its id and not its row, so the list may move while they are open. Edits end in
 * changed, because the ids and the unsaved state are read from the draft.
 */
#include "app/room/making/room_playlist_editor.h"

#include "app/core/notices.h"
#include "app/library/video_sources.h"
#include "app/room/making/episode_names.h"
#include "app/room/making/room_entry.h"
#include "app/room/record/room_api.h"
#include "app/room/record/room_playlist.h"
#include "app/room/record/room_readers.h"
#include "app/ui/overlays/text_question.h"
#include "platform/text/log.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

QString missingText(const QString& text) {
    return text.trimmed().isEmpty() ? QStringLiteral("不能为空") : QString();
}

} // namespace

void RoomPlaylistEditor::opened() {
    // The room's own list goes in first; what a failed save left behind is taken up on top of it.
    draft_.start(variantToJson(playlist_));
    if (!unsaved_.isEmpty())
        draft_.resume(variantToJson(unsaved_));
    const auto withSource = std::ranges::count_if(draft_.entries(), [](const PlaylistEntry& entry) {
        return !textAt(entry.record, "base_url").isEmpty();
    });
    // The first number counts the list that was handed in, the second the draft's entries with a
    // source, so after a resumed edit the two can speak of different lists.
    logLine(QStringLiteral("播放列表编辑器base_url状态: playlist=%1 nonEmpty=%2")
                .arg(playlist_.size())
                .arg(withSource));
    emit changed();
}

QVariantList RoomPlaylistEditor::ids() const {
    QVariantList ids;
    for (const PlaylistEntry& entry : draft_.entries())
        ids.append(entry.id);
    return ids;
}

void RoomPlaylistEditor::addCandidates() {
    draft_.append(variantToJson(candidates_));
    // Emptied so that a second call cannot add the same entries again.
    candidates_.clear();
    emit changed();
}

void RoomPlaylistEditor::move(int from, int to) {
    draft_.move(from, to);
    emit changed();
}

Task<> RoomPlaylistEditor::askForName(int id) {
    TextQuestion question{.title = QStringLiteral("重命名"),
                          .label = QStringLiteral("名称"),
                          .text = draft_.entry(id).name(),
                          .problem = &missingText};
    const auto name = co_await askForText(app<Navigator>(), std::move(question));
    if (!name)
        co_return;
    draft_.rename(id, name->trimmed());
    emit changed();
}

Task<> RoomPlaylistEditor::replaceUrl(int id) {
    const PlaylistEntry entry = draft_.entry(id);
    const Json origin{{"base_url", valueAt(entry.record, "base_url")}};
    const VideoSource* source = app<VideoSources>().renewableOf(origin);
    // The service renews by room code and saved place. An entry that was just added, or a list
    // without a room, has no such place, so the person is asked for the address instead.
    if (source && !entry.isNew() && !roomCode_.isEmpty()) {
        co_await renewUrl(id, source->renewal.kind);
        co_return;
    }
    TextQuestion question{.title = QStringLiteral("更新链接"),
                          .label = QStringLiteral("视频链接"),
                          .text = entry.url(),
                          .characters = Qt::ImhUrlCharactersOnly,
                          .problem = &missingText};
    const auto url = co_await askForText(app<Navigator>(), std::move(question));
    if (!url)
        co_return;
    draft_.replaceUrl(id, url->trimmed());
    emit changed();
}

Task<> RoomPlaylistEditor::renewUrl(int id, QString kind) {
    // The place in the room's saved list, whatever row the entry has now: the third episode, moved
    // to the top, is still renewed as index 2.
    const int savedIndex = draft_.entry(id).savedIndex;
    try {
        auto renewing = app<RoomApi>().renewEpisode(roomCode_, kind, savedIndex);
        const RoomApi::Renewal renewal =
            co_await runWithProgressDialog(context(), QStringLiteral("正在更新链接"), std::move(renewing));
        // A further renewal replaces this record and the id below, so the answer names only the
        // latest one.
        renewedRoom_ = renewal.room;
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(failure.message());
        co_return;
    }
    const Json episodes = parseRoomEpisodeList(valueAt(renewedRoom_, "video_urls"));
    if (size_t(savedIndex) < episodes.size())
        draft_.renew(id, episodes[size_t(savedIndex)]);
    renewedId_ = id;
    app<Notices>().showSuccessToast(QStringLiteral("链接已更新"));
    emit changed();
}

void RoomPlaylistEditor::copyUrl(int id) {
    QGuiApplication::clipboard()->setText(draft_.entry(id).url());
    app<Notices>().showSuccessToast(QStringLiteral("链接已复制"));
}

Task<> RoomPlaylistEditor::confirmRemoveItem(int id) {
    Notices::Question question{.title = QStringLiteral("移除这一集？"),
                               .message =
                                   QStringLiteral("「%1」会从播放列表里移除。").arg(draft_.entry(id).name()),
                               .confirmLabel = QStringLiteral("移除"),
                               .isDestructive = true};
    if (!co_await app<Notices>().confirm(std::move(question)))
        co_return;
    draft_.remove({id});
    emit changed();
}

void RoomPlaylistEditor::removeAll(const QVariantList& ids) {
    QList<int> chosen;
    for (const QVariant& id : ids)
        chosen.append(id.toInt());
    draft_.remove(chosen);
    emit changed();
}

Task<> RoomPlaylistEditor::addLink() {
    const QVariant answer = co_await app<Navigator>().open("AddLinkSheet");
    const Json entry = variantToJson(answer);
    // Anything but an object means that the sheet was closed without a link.
    if (!entry.is_object())
        co_return;
    draft_.append(Json::array({entry}));
    emit changed();
}

Task<> RoomPlaylistEditor::renameAll() {
    const QVariant answer = co_await app<Navigator>().open("RenameFormatDialog");
    if (!answer.isValid())
        co_return;
    const QVariantMap choice = answer.toMap();
    const auto format = RenameFormat(choice["format"].toInt());
    // A copy, as the loop renames entries in the draft while it walks through them. Numbers follow
    // the present order: three entries get 1, 2 and 3, each with a count of 3.
    const std::vector<PlaylistEntry> entries = draft_.entries();
    const int count = int(entries.size());
    for (int number = 1; const PlaylistEntry& entry : entries)
        draft_.rename(entry.id, episodeNameIn(format, number++, count, choice["custom"].toString()));
    emit changed();
}

// Gives the list as it stands, with the source addresses in the same order. What is added after a
// renewal depends on whether other edits are still unsaved.
QVariantMap RoomPlaylistEditor::result() const {
    const Json playlist = draft_.playlist();
    QVariantList baseUrls;
    for (const Json& entry : playlist)
        baseUrls.append(textAt(entry, "base_url"));
    QVariantMap result{{"playlist", jsonToVariant(playlist)}, {"baseUrls", baseUrls}};
    if (renewedRoom_.is_null())
        return result;
    const auto renewed = std::ranges::find(draft_.entries(), renewedId_, &PlaylistEntry::id);
    // The index is that of the present order, not the saved one: an episode renewed as the fifth
    // and then moved to the top gives 0. If it was removed since, there is no index.
    if (renewed != draft_.entries().end())
        result["refreshedIndex"] = int(renewed - draft_.entries().begin());
    // The room tells editRoomPlaylist() that nothing is left to save, so it may only go along when
    // the draft has no other changes.
    if (!isChanged())
        result["room"] = jsonToVariant(renewedRoom_);
    return result;
}

Task<> RoomPlaylistEditor::confirmLeaving() {
    if (isChanged()) {
        if (!co_await app<Notices>().confirmDiscarding(QStringLiteral("播放列表还没有保存。")))
            co_return;
        // An empty answer holds no playlist, so editRoomPlaylist() ends without saving.
        emit closeRequested({});
        co_return;
    }
    // A renewed address is in the room already, and its player should have it.
    emit closeRequested(renewedRoom_.is_null() ? QVariant() : QVariant(result()));
}
