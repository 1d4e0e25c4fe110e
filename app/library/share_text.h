#pragma once

#include <QString>

#include <optional>

/// A link found in what somebody pasted, and the passcode that came with it.
struct PastedLinkTarget {
    QString url;
    QString passcode;

    bool operator==(const PastedLinkTarget&) const = default;
};

/// The first web link of a text; none when it holds none. The passcode may stand anywhere in it.
std::optional<PastedLinkTarget> extractShareLink(const QString& text);
