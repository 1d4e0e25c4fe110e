/*
 * Passes on the signals of one session and thins out its addresses, so that each is told once per
 * search.
 */
#include "app/web_pages/video_sniffer.h"

#include "platform/web_view/media_address.h"

VideoSniffer::VideoSniffer(Clock& clock, QObject* parent)
    : QObject(parent)
    , session_(clock) {
    connect(&session_, &VideoSniffSession::messageAdded, this, &VideoSniffer::messageAdded);
    connect(&session_, &VideoSniffSession::busyChanged, this, &VideoSniffer::busyChanged);
    connect(&session_, &VideoSniffSession::urlFound, this, [this](const QString& found) {
        // Normalized before the comparison, so two spellings with the same normal form count as
        // one.
        const QString url = normalizeMediaUrl(found);
        if (published_.contains(url))
            return;
        published_.insert(url);
        emit urlFound(url);
    });
}

Task<> VideoSniffer::sniff(QString pageAddress) {
    published_.clear();
    emit messageAdded(QStringLiteral("开始解析: ") + pageAddress);
    // The controller says so only once the browser runs, so listeners may hear true twice.
    emit busyChanged(true);
    co_await session_.sniff(std::move(pageAddress));
}
