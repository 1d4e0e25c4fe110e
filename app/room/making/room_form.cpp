/*
 * Holds what a person types and chooses for a new room and turns it into the request that makes
 * it. Whether the room is private is worked out at each reading from the stored choice, the size
 * and the service's configuration, so no setter has to keep these in step. One signal, changed,
 * tells of them all. check() has to come before send(), which does not test the fields itself.
 */
#include "app/room/making/room_form.h"

#include "app/core/app_config_provider.h"
#include "app/core/home_tabs.h"
#include "app/core/notices.h"
#include "app/room/record/public_rooms.h"
#include "app/room/record/room_api.h"

RoomForm::RoomForm(AppContext& context, Rules rules, int maxMembers)
    : context_(context)
    , rules_(std::move(rules))
    , maxMembers_(QString::number(maxMembers)) {
    // Whether public rooms are on offer is asked anew at each reading, so a change of the
    // configuration has to reach the bound properties too.
    connect(&context.get<AppConfigProvider>(), &AppConfigProvider::changed, this, &RoomForm::changed);
}

void RoomForm::setName(const QString& name) {
    name_ = name;
    if (!name.trimmed().isEmpty())
        nameError_.clear();
    emit changed();
}

// The text has to be stored first, as isPrivate() reads the limit from it. Where small rooms must
// be private, a public room for 20 whose number is cut to "2" turns private, and stays so when
// "25" is typed.
void RoomForm::setMaxMembers(const QString& text) {
    maxMembers_ = text;
    limitError_.clear();
    // Who goes on to type a bigger number has not asked for a room that everybody sees.
    isPrivate_ = isPrivate();
    emit changed();
}

bool RoomForm::isPublicAllowed() const { return isPublicRoomsEnabled(context_.get<AppConfigProvider>()); }

bool RoomForm::isPrivacyFixed() const {
    return !isPublicAllowed() || (!rules_.maySmallBePublic && limit() <= mostInPrivateOnly);
}

QString RoomForm::privacyText() const {
    const QString& own = isPrivate() ? rules_.privateText : rules_.publicText;
    if (!own.isEmpty())
        return own;
    return context_.get<LocaleNotifier>().text(
        QStringLiteral("开启后只有知道房间码的用户才能加入，关闭后所有人都能在房间列表看到"),
        QStringLiteral("When enabled, only users who know the room code can join. When disabled, everyone "
                       "can see it in the room list"));
}

QString RoomForm::privacyNote() const {
    const auto& language = context_.get<LocaleNotifier>();
    if (!isPrivacyFixed())
        return {};
    return isPublicAllowed()
               ? language.text(
                     QStringLiteral("3人及以下房间只能创建为私密房间"),
                     QStringLiteral("Rooms with 3 or fewer members can only be created as private rooms"))
               : language.text(QStringLiteral("当前平台未开放公开房间"),
                               QStringLiteral("Public rooms are not available at present"));
}

Task<> RoomForm::choosePrivate(bool isPrivate) {
    if (!isPrivate && rules_.asksBeforePublic) {
        const bool isMeant = co_await confirmPublicRoom(context_.get<Notices>());
        if (!isMeant)
            co_return;
    }
    isPrivate_ = isPrivate;
    emit changed();
}

void RoomForm::setSending(bool isSending) {
    isSending_ = isSending;
    emit changed();
}

// Sets errors but never clears them: setName() does that for a name that is not blank,
// setMaxMembers() for any text. Text such as "abc" reads as 0 and fails.
bool RoomForm::check() {
    const auto& language = context_.get<LocaleNotifier>();
    if (name_.trimmed().isEmpty() && rules_.nameIfEmpty.isEmpty())
        nameError_ =
            language.text(QStringLiteral("房间名称不能为空"), QStringLiteral("The room needs a name"));
    if (limit() <= 0)
        limitError_ =
            language.text(QStringLiteral("请输入有效人数"), QStringLiteral("Enter a number of people"));
    emit changed();
    return nameError_.isEmpty() && limitError_.isEmpty();
}

Task<Json> RoomForm::send(Json video, HttpHeaders headers) {
    const QString name = name_.trimmed();
    Json body{{"name", name.isEmpty() ? rules_.nameIfEmpty : name}};
    // A name in the video would replace the one above; size and privacy are set afterwards, so the
    // form's own values stand.
    body.update(video);
    body["max_members"] = limit();
    body["is_private"] = isPrivate();
    setSending(true);
    // Runs however the coroutine ends, so a failed request frees the form as well.
    const Finally done(this, [this] { setSending(false); });
    Json room = co_await context_.get<RoomApi>().createRoom(body, headers);
    context_.get<HomeTabs>().bumpRoomListRefreshToken();
    co_return room;
}
