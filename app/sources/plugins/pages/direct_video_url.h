#pragma once

#include <QString>

#include <optional>

/// The address of the video that a player's link carries in its query: "https://p.example/?url=https%3A…".
std::optional<QString> extractDirectVideoUrl(const QString& link);
