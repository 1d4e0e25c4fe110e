#pragma once

#include "app/sources/cms/search_source.h"

#include <QDateTime>

/// Lists of sources as people send them to each other, and the addresses of a source.

bool isWebLink(const QString& text);

/// The records of a list that somebody has sent: an array, or an object with one under "sources". Fails with
/// the whole message for the person when there is nothing in it.
std::vector<Json> importedSources(const QString& text);
/// The list to send, which any client imports.
QString exportDocument(const std::vector<SearchSource>& sources, const QDateTime& now);

/// The address with these parameters. Those of the same names give way; all others stay, since a key may be
/// among them.
QString withParameters(const QString& address, const std::vector<std::pair<QString, QString>>& parameters);
/// Where a source tells quickly what it has. One that says in its address what it wants to be asked keeps it.
QString buildSourceTestUrl(const QString& address);
