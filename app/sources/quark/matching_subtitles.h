#pragma once

#include "app/sources/quark/drive_entries.h"

class QuarkDriveClient;

std::vector<QuarkEntry> subtitlesAmong(const std::vector<QuarkEntry>& files);

/// Those of the sub-titles beside a video that may be its own, the most alike in name first. Never one of
/// another episode; otherwise a few are taken whatever they are called, and all of them for a video whose
/// name says nothing.
std::vector<QuarkEntry> findMatchingSubtitles(const QuarkEntry& video,
                                              const std::vector<QuarkEntry>& subtitles);

/// No film waits longer for its sub-titles.
inline constexpr milliseconds patienceForSubtitles = 5s;
/// The address of a sub-title; fails when it does not come before `latest`, a time of Clock::elapsed.
Task<QString> subtitleLink(QuarkDriveClient& drive, Clock& clock, QString fileId, milliseconds latest);

/// A name to be compared: lower case, without its type, one blank between words.
QString normalizeMediaName(const QString& fileName);
/// From 0 to 1, for names that are normalized.
double subtitleNameSimilarity(const QString& one, const QString& other);
