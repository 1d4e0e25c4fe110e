#pragma once

class AppContext;

/// What every chat needs app-wide, and "ReactionEmojiEditorPage". The chat of a room is a RoomChat.
void addChat(AppContext& context);
