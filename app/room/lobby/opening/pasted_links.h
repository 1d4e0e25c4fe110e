#pragma once

#include "app/core/app_context.h"
#include "platform/async/task.h"

/// A link found in what somebody pasted, and the passcode that came with it.
struct PastedLinkTarget {
    QString url;
    QString passcode;

    bool operator==(const PastedLinkTarget&) const = default;
};

/// The first web link of a text; none when it holds none. The passcode may stand anywhere in it.
std::optional<PastedLinkTarget> extractShareLink(const QString& text);

enum class VideoLinkKind { netdisk, bilibili, live, direct, video };

/// The cloud drives whose shares the client can open. App-wide; each drive adds its own, and the first that
/// takes a link opens it.
class DriveShares : public QObject {
    Q_OBJECT

public:
    /// `page` gets the arguments "link" and "passcode".
    void add(std::function<bool(const QString& link)> isShareLink, const QString& page) {
        drives_.push_back({std::move(isShareLink), page});
    }
    /// Empty when it is no share of any drive.
    QString pageFor(const QString& link) const;

private:
    std::vector<std::pair<std::function<bool(const QString&)>, QString>> drives_;
};

VideoLinkKind classifyVideoLink(const QString& link, const DriveShares& drives);

/// Whether the client has a page that can do something with the link in a text.
bool canOpenPastedLink(const AppContext& context, const QString& text);
/// Brings a person to that page. Ends when it is closed.
Task<> openPastedLink(AppContext& context, QString text);

/// Whether the classic form takes a link for the address of a video: a video site's own pages never are.
bool isDirectVideoLink(const QString& link);
/// The site that a link belongs to, as people call it.
QString videoPlatformLabel(const QString& link, bool isChinese);
