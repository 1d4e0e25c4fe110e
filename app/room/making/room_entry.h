#pragma once

#include "app/core/app_context.h"
#include "app/ui/overlays/operation_dialog.h"
#include "platform/async/cancel.h"
#include "platform/text/json.h"

/// The ways into a room. Cards, links, screenings, profiles and the history all use these. They tell the
/// person what went wrong, so nobody has to await them.

/// Joins the room with that code, however it was typed, and opens its page. Ends when the person is back.
Task<> joinRoomByCode(AppContext& context, QString code);
/// The same, but ends once the person is there, or when it is cancelled before.
Task<> followRoomLink(AppContext& context, QString code, CancelToken cancel);
/// Opens the page of a room that one is a member of, and then of each room that the page sends one on to.
Task<> enterRoom(AppContext& context, Json room);

inline void cancelUnlessOpen(const OperationDialog& progress) {
    if (!progress.isOpen())
        throw Cancelled();
}

/// Waits for the work behind a dialog that only its end closes, or also the person where turning away does no
/// harm: the work then goes on unheard. Ends quietly when the person did so, or signed out meanwhile:
///
///     const Json room = co_await runWithProgressDialog(context, "正在进入房间...",
///     rooms.joinAndFetch(code));
template <class T>
Task<T> runWithProgressDialog(AppContext& context, QString message, Task<T> work, bool canCancel = false) {
    std::optional<OperationDialog> progress;
    std::function<void()> cancel;
    if (canCancel)
        cancel = [&progress] { progress->close(); };
    progress.emplace(context.get<Navigator>(), message, cancel);
    try {
        co_await work;
    } catch (const Failure&) {
        cancelUnlessOpen(*progress);
        throw;
    }
    cancelUnlessOpen(*progress);
    co_return work.takeResult();
}
