#pragma once

#include "app/core/screen.h"
#include "app/sources/live/live_stream_finder.h"
#include "platform/async/latest_run.h"

/// Finds a live stream, plays it and takes it into a room. Owned by its view.
class LiveParsePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QStringList platforms READ platforms CONSTANT)
    Q_PROPERTY(QString platform MEMBER platform_ NOTIFY changed)
    Q_PROPERTY(bool hasFormats READ isDouyin NOTIFY changed)
    /// "flv" or "hls".
    Q_PROPERTY(QString format MEMBER format_ NOTIFY changed)
    Q_PROPERTY(QString exampleLink READ exampleLink NOTIFY changed)
    Q_PROPERTY(bool isParsing READ isParsing NOTIFY changed)
    /// What is being done, while parsing; else what went wrong.
    Q_PROPERTY(QString status READ status NOTIFY changed)
    Q_PROPERTY(QString streamAddress READ streamAddress NOTIFY changed)
    /// What is known of the stream: maps with a "label" and a "value".
    Q_PROPERTY(QVariantList facts READ facts NOTIFY changed)

public:
    static QStringList platforms();
    bool isDouyin() const { return platform_ == platforms().first(); }
    QString exampleLink() const;
    bool isParsing() const { return isParsing_; }
    const QString& status() const { return status_; }
    const QString& streamAddress() const { return stream_.url; }
    QVariantList facts() const;

    Q_INVOKABLE void parse(const QString& input) { find(input.trimmed()); }
    Q_INVOKABLE void testPlay();
    Q_INVOKABLE void copyStreamUrl();
    Q_INVOKABLE void createRoom();
    Q_INVOKABLE void importToRoom();
    Q_INVOKABLE void openUsage() { showUsage(); }

signals:
    void changed();

private:
    Task<> find(QString input);
    Task<> showUsage();
    void showProblem(const QString& problem);
    /// What the stream is called wherever it needs a name.
    QString title() const;

    LatestRun latest_;
    QString platform_ = platforms().first();
    QString format_ = QStringLiteral("flv");
    QString status_;
    LiveStream stream_;
    /// Of the stream; the person may have chosen another one since.
    QString streamPlatform_;
    bool isParsing_ = false;
};
