#pragma once

#include "platform/clock/clock.h"

#include <QObject>

class WindowsVideoController;

struct VideoSniffResult {
    QString url;
};

/// No address was found in time.
class VideoSourceParseTimeout : public Failure {
public:
    explicit VideoSourceParseTimeout(milliseconds timeout);
    milliseconds timeout;
};

/// A newer search of the same session took its place.
class VideoSourceParseCancelled : public Failure {
public:
    VideoSourceParseCancelled();
};

/// Turns the address of a web page into that of the video on it: opens the page in a browser that nobody sees
/// and waits for what it plays. Owned by whoever searches, for one search after the other; destroying it ends
/// the browser.
///
///     VideoSniffSession sniffing(clock);
///     const VideoSniffResult found = co_await sniffing.sniff(address, 30s);
class VideoSniffSession : public QObject {
    Q_OBJECT

public:
    explicit VideoSniffSession(Clock& clock, QObject* parent = nullptr);
    ~VideoSniffSession() override;

    /// Starts the browser already, so that the first search need not wait for it.
    Task<> prepare();
    /// The first address found. Fails with VideoSourceParseTimeout, with VideoSourceParseCancelled as soon as
    /// a newer search begins, else with a Failure that says what went wrong.
    Task<VideoSniffResult> sniff(QString pageAddress, milliseconds timeout = 20s);
    /// Ends the search under way, and the browser. The session is not used again.
    void dispose();

signals:
    /// Also tells of the addresses that come within half a second of the first one.
    void urlFound(const QString& url);
    void busyChanged(bool isBusy);
    /// What is being done, for a log that people read.
    void messageAdded(const QString& message);

private:
    void cancel();
    Task<> search(QString pageAddress, milliseconds timeout, Completer<QString> found);

    Clock& clock_;
    std::unique_ptr<WindowsVideoController> controller_;
    std::optional<Completer<QString>> found_; ///< of the newest search
    Timer timeout_;
    milliseconds patience_{};
};
