#pragma once

#include "app/player/hls/film_guide.h"
#include "platform/clock/clock.h"
#include "platform/http/http_message.h"

#include <QMap>

#include <optional>

/// One thing to play, the same from a page's parameters down to the player library.
struct MediaSource {
    /// A web address or a local path.
    QString url;
    QMap<QString, QString> headers;
    /// Who the person is to a host that asks for it. A header says it unasked.
    std::optional<HttpSignIn> signIn;
    /// Sound that lies at an address of its own; only cores with BasePlayerCore::features().separateAudio
    /// play it.
    QString audioUrl;
    /// None is the very beginning.
    std::optional<milliseconds> start;
    bool autoPlay = true;
    /// It was live. What is left of it when it is over is no film.
    bool isBroadcast = false;
    /// Leads through what lies at the address.
    FilmGuide guide;
};
