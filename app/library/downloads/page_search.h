#pragma once

#include "app/web_pages/video_sniff_session.h"
#include "platform/async/turns.h"

/// Finds the videos on pages of the web, one page after the other in the same browser.
class PageSearch : public QObject {
    Q_OBJECT

public:
    explicit PageSearch(Clock& clock)
        : clock_(clock) {}

    /// Its address. Fails with a text for the person.
    Task<QString> findVideo(QString page, CancelToken cancel);

private:
    Clock& clock_;
    Turns turns_{1};
    std::unique_ptr<VideoSniffSession> session_;
};
