#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"

/// What a person sends to friends to get them into a room. The invite code is theirs for the friends'
/// registration.
QString composeInviteText(const QString& roomCode, const QString& inviteCode, const QString& downloadUrl);

/// Puts it on the clipboard, without an invite code when that cannot be had now. The caller says so.
Task<> copyInviteMessage(AppContext& context, QString roomCode);
