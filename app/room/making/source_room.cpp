/*
 * Asks for a new room in a dialog and then does what the source wants next. createSourceRoom hands
 * the wishes to a SourceRoomForm and waits for the dialog's answer, which is one of three things:
 * "import", nothing at all, or the record of a room. Only a record leads on to `next`, where the
 * room is entered, offered in a toast or shown by its code.
 */
#include "app/room/making/source_room.h"

#include "app/core/auth_session.h"
#include "app/core/notices.h"
#include "app/room/making/room_entry.h"
#include "app/room/making/source_room_form.h"
#include "app/room/record/room_readers.h"

namespace {

Task<> sayAndOffer(AppContext& context, Json room, SourceRoom wanted) {
    // Plain replacement lets a text do without either mark: the usual toast has no %2 and stays
    // whole.
    const QString said = wanted.toast.replace(QLatin1String("%1"), roomCodeOf(room))
                             .replace(QLatin1String("%2"), QString::number(roomEpisodeInfo(room).count));
    auto& notices = context.get<Notices>();
    if (wanted.toastButton.isEmpty())
        co_return notices.showSuccessToast(said);
    if (co_await notices.showToastWithAction(said, SnackTone::success, wanted.toastButton))
        co_await enterRoom(context, room);
}

} // namespace

Task<std::optional<Json>> createSourceRoom(AppContext& context, SourceRoom room) {
    if (!context.get<AuthSession>().isSignedIn()) {
        context.get<Notices>().showWarningToast(QStringLiteral("请先登录账号"));
        co_return std::nullopt;
    }
    auto& navigator = context.get<Navigator>();
    auto* form = new SourceRoomForm(context, room);
    const QVariantMap arguments{{"form", QVariant::fromValue(form)}};
    const Task<QVariant> asking = navigator.open("DetailCreateRoomDialog", arguments);
    // The open dialog becomes the parent, so the form goes when it does. This has to stand between
    // open() and the wait, since afterwards something else may be on top.
    form->setParent(navigator.top());
    const QVariant answer = co_await asking;
    if (answer == QStringLiteral("import")) {
        const Task<> importing = room.importInstead();
        co_await importing;
        co_return std::nullopt;
    }
    // An invalid answer means the dialog was closed without a room.
    if (!answer.isValid())
        co_return std::nullopt;
    const Json created = variantToJson(answer);
    switch (room.next) {
    case SourceRoom::Next::enter:
        co_await enterRoom(context, created);
        break;
    case SourceRoom::Next::toast:
        co_await sayAndOffer(context, created, room);
        break;
    case SourceRoom::Next::code:
        co_await showRoomCreatedDialog(context, created, room.codeTexts);
        break;
    }
    co_return created;
}
