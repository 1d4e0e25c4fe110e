#pragma once

#include "app/core/auth_session.h"

/// The preferences' key of a record that belongs to the signed-in user: favourites, history, rooms, search
/// histories. The next user neither sees nor uploads it.
///
/// `key` itself is a record from before anybody signed in. It goes to the first user who does, unless that
/// user has a record already; who can put two of them together finds it still there and does so.
QString userKey(Preferences& preferences, const AuthSession& session, const QString& key);
