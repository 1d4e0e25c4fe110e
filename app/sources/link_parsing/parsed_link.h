#pragma once

#include "platform/text/json.h"

#include <variant>

/// What the service found behind a link. Empty texts where it says nothing.
struct LinkParseResult {
    QString platform;
    QString title;
    QString coverUrl;
    QString videoUrl;
    QString authorName;
    QString authorAvatar;
};

enum class LinkParseErrorKind { unsupported, notFound, noVideo, other };

/// Why there is no video.
struct LinkParseError {
    LinkParseErrorKind kind = LinkParseErrorKind::other;
    QString title;
    QString message;
    /// Where the service says so.
    QString platform = {};
};

/// Reads the service's answer for a link on that host.
std::variant<LinkParseResult, LinkParseError> readParsedLink(const Json& reply, const QString& host);

/// The first web link of a shared text; empty when it holds none.
QString extractLinkFromText(const QString& text);
/// What people call the platform; empty for one that is not known by name.
QString platformLabelForHost(const QString& host);
