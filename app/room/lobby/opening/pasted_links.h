#pragma once

#include "app/library/share_text.h"
#include "app/library/video_sources.h"

/// Whether a link that no source takes for its own is the address of a video.
bool isDirectVideo(const QString& link, const VideoSources& sources);

/// Whether the client has a page that can do something with the link in a text.
bool canOpenPastedLink(const AppContext& context, const QString& text);
/// Brings a person to that page. Ends when it is closed.
Task<> openPastedLink(AppContext& context, QString text);
Task<> openLink(AppContext& context, PastedLinkTarget target);
