#pragma once

#include "platform/text/json.h"

#include <QMap>

/// The films of a room may come from several sources, but the record has one place for what their hosts are
/// asked with. "tag" names the source that it belongs to.

/// The source behind an item of a room's "base_url", named as in "tag": "quark", "pan115", "bilibili". Empty
/// for a plain web page, and for none.
QString sourceNameOf(const QString& baseUrl);

/// Cookies and passwords, which no other source may see.
bool isSecretHeader(const QString& name);
/// What an episode's host is asked with.
QMap<QString, QString> headersOfEpisode(const Json& room, int episode);

/// The room's headers for an edited list: none once the last film that names its source has gone, for nobody
/// could tell then whose secrets they are.
Json headersForPlaylist(const Json& room, const Json& entries);

/// A subtitle names its film by "base_url", or where that has none by its address, "episode_url"; one that
/// names none is for all. This ties those of a list that holds a single film to it, before others join it.
Json tiedSubtitles(const Json& subtitles, const Json& entries);
/// Those of one entry of playlistWithSources(), the first hundred. What is no list gives none.
Json subtitlesOfFilm(const Json& subtitles, const Json& film);
