#pragma once

#include "app/web_pages/video_sniff_session.h"

#include <QSet>

/// A VideoSniffSession for pages that list every address found: as players take it, and each only once.
class VideoSniffer : public QObject {
    Q_OBJECT

public:
    explicit VideoSniffer(Clock& clock, QObject* parent = nullptr);

    /// Starts the browser, so that the first search need not wait for it.
    Task<> attach() { return session_.prepare(); }
    Task<> sniff(QString pageAddress);
    void dispose() { session_.dispose(); }

signals:
    void messageAdded(const QString& message);
    void urlFound(const QString& url);
    void busyChanged(bool isBusy);

private:
    VideoSniffSession session_;
    QSet<QString> published_;
};
