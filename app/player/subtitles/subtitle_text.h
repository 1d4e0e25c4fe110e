#pragma once

#include <QString>

/// Subtitle files come from everywhere: in any charset, under any name, and at times they are an error page.

/// The text of a file. The marks at its start decide first, then the charset that its server names, then the
/// bytes themselves.
QString decodeSubtitleBytes(const QByteArray& bytes, const QString& contentType = {});

/// ".ass", ".ssa", ".srt" or ".vtt": what the title ends with, else the path of the address, else ".srt".
QString subtitleExtension(const QString& title, const QString& address);
/// Whether the text can be a subtitle of this kind.
bool looksLikeSubtitle(const QString& text, const QString& extension);
