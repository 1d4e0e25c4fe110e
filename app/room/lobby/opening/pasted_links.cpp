/*
 * Decides which page a link belongs to and opens it there. destinationOf() makes that choice for
 * canOpenPastedLink() as well as for openLink(), so a button that depends on the first leads where
 * the second goes. openPastedLink() finds the link in a text and passes it on.
 */
#include "app/room/lobby/opening/pasted_links.h"

#include "app/core/notices.h"
#include "platform/text/regex_text.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {

struct Destination {
    QString page;
    QVariantMap arguments;
    /// Told when the link has to be pasted once more there.
    QString hint;
};

// The order matters: a known source comes first, then a plain video file, and the parsing page
// takes what is left. A source with a paste hint gets no arguments, since the link travels by
// clipboard.
Destination destinationOf(const PastedLinkTarget& target, const VideoSources& sources) {
    if (const VideoSource* source = sources.ofLink(target.url)) {
        const VideoSource::Links& links = source->links;
        if (!links.pasteHint.isEmpty())
            return {links.page, {}, links.pasteHint};
        QVariantMap arguments{{"link", target.url}};
        if (links.hasPasscode)
            arguments.insert("passcode", target.passcode);
        return {links.page, arguments, {}};
    }
    if (isDirectVideo(target.url, sources))
        return {QStringLiteral("CreateRoomFromLinkSheet"), {{"link", target.url}}, {}};
    return {QStringLiteral("LinkParsePage"), {}, QStringLiteral("链接已复制，在输入框里粘贴即可自动解析")};
}

} // namespace

// The ending must close the link or stand before a "?": "/v.MP4?t=1" counts, "/v.mp4/page" does
// not. A link of a known source never counts, whatever its ending.
bool isDirectVideo(const QString& link, const VideoSources& sources) {
    static const auto file = browserRegex("\\.(mp4|m3u8|flv|mov|mkv|ts|webm)($|\\?)", "i");
    return !sources.ofLink(link) && file.match(link).hasMatch();
}

bool canOpenPastedLink(const AppContext& context, const QString& text) {
    const auto target = extractShareLink(text);
    // A link alone is not enough; the navigator must also know the page it would lead to.
    return target && context.get<Navigator>().knows(destinationOf(*target, context.get<VideoSources>()).page);
}

Task<> openPastedLink(AppContext& context, QString text) {
    const auto target = extractShareLink(text);
    if (!target)
        co_return context.get<Notices>().showWarningToast(QStringLiteral("没有识别到链接"));
    co_await openLink(context, *target);
}

Task<> openLink(AppContext& context, PastedLinkTarget target) {
    const Destination destination = destinationOf(target, context.get<VideoSources>());
    if (!destination.hint.isEmpty()) {
        // Copied before the page opens, so it can be pasted there at once; the bare link replaces
        // the text around it.
        QGuiApplication::clipboard()->setText(target.url);
        context.get<Notices>().showInfoToast(destination.hint);
    }
    co_await context.get<Navigator>().open(destination.page, destination.arguments);
}
