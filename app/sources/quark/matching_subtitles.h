#pragma once

#include "app/sources/quark/drive_entries.h"

/// The sub-titles among the files of a video's folder that go with it: a few whatever they are called, of
/// many those that match.
std::vector<QuarkEntry> subtitlesBeside(const QuarkEntry& video, const std::vector<QuarkEntry>& files);

/// The sub-titles among these files whose names are like the video's, the most alike first. A video whose
/// name says nothing takes all of them.
std::vector<QuarkEntry> findMatchingSubtitles(const QuarkEntry& video,
                                              const std::vector<QuarkEntry>& subtitles);

/// A name to be compared: lower case, without its type, one blank between words.
QString normalizeMediaName(const QString& fileName);
/// From 0 to 1, for names that are normalized.
double subtitleNameSimilarity(const QString& one, const QString& other);
