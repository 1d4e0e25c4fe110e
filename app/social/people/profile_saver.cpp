/*
 * Sends a changed profile step by step: new pictures first, then the profile with their addresses,
 * then the settings. save() gives the running task to its caller, while follow(), kept in
 * PendingWork, waits for the same task, counts it as running and emits finished() at its end. A
 * failing step stops those after it, but not what was saved before: the session takes on the new
 * name and pictures before the settings are sent.
 */
#include "app/social/people/profile_saver.h"

#include "app/ui/media/picture_store.h"
#include "app/ui/media/picture_upload.h"

namespace {

// A missing key or a value that is no string gives none, which stays distinct from an empty text.
std::optional<QString> textIn(const Json& record, const char* key) {
    const Json& text = valueAt(record, key);
    return text.is_string() ? std::optional(text.get<QString>()) : std::nullopt;
}

} // namespace

ProfileSaver::ProfileSaver(AppContext& context)
    : api_(context.get<ApiClient>())
    , session_(context.get<AuthSession>())
    , pendingWork_(context.get<PendingWork>())
    , pictures_(context.get<PictureStore>()) {}

Task<> ProfileSaver::save(Changes changes) {
    // The session's number is taken at the start and handed to each step, so that leaveIfOver()
    // notices a later sign-in.
    Task<> sending = send(std::move(changes), api_.session());
    pendingWork_.add(follow(sending));
    return sending;
}

Task<> ProfileSaver::follow(Task<> sending) {
    ++running_;
    try {
        co_await sending;
    } catch (const std::exception&) {
    }
    // Lowered before the signal, so a listener that calls isSaving() no longer counts this save.
    --running_;
    emit finished();
}

Task<> ProfileSaver::send(Changes changes, int session) {
    Json profile{{"username", changes.username}};
    if (changes.avatar) {
        const QString avatar = co_await upload(*changes.avatar, "avatar", session);
        profile["avatar_url"] = avatar;
    }
    if (changes.background) {
        const QString background = co_await upload(*changes.background, "background", session);
        profile["background_url"] = background;
    }
    const Json saved = co_await put("/users/me/profile", profile, QStringLiteral("资料保存失败"), session);
    session_.applyProfileUpdate(textIn(saved, "avatar_url"), textIn(saved, "background_url"),
                                textIn(saved, "username"));
    co_await put("/api/social/users/config", changes.settings, QStringLiteral("保存失败"), session);
}

Task<QString> ProfileSaver::upload(MultipartField picture, QString kind, int session) {
    leaveIfOver(session);
    const Multipart form{picture};
    const Task<Json> sending =
        sendPicture(api_, QStringLiteral("/users/me/") + kind, form, QStringLiteral("上传失败"));
    const Json answer = co_await sending;
    leaveIfOver(session);
    const QString address = textAt(answer, "url");
    if (address.isEmpty())
        throw Failure(QStringLiteral("上传失败"));
    // It may lie under the old address, and one's own new face shows at once.
    co_await pictures_.replace(address, picture.data);
    co_return address;
}

Task<Json> ProfileSaver::put(QString path, Json body, QString problem, int session) {
    leaveIfOver(session);
    const ApiBody content(body);
    const HttpReply reply = co_await session_.sendAuthorized(path, "PUT", content);
    // Comes before the status check, so that an answer for a session that is over ends as
    // Cancelled and not as an error text shown to the next person.
    leaveIfOver(session);
    if (reply.status != 200)
        throw Failure(extractErrorDetail(reply, problem));
    co_return reply.json().value_or(Json());
}

void ProfileSaver::leaveIfOver(int session) const {
    if (api_.session() != session)
        throw Cancelled();
}
