#pragma once

#include "app/core/screen.h"
#include "app/web_pages/video_sniffer.h"

/// Lists every video that a web page plays. Owned by its view; the browser behind it lives as long.
class VideoSniffPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString pageAddress MEMBER pageAddress_ NOTIFY changed)
    Q_PROPERTY(bool canStart READ canStart NOTIFY changed)
    Q_PROPERTY(bool isSniffing READ isSniffing NOTIFY changed)
    /// There is nothing to show yet but what to do.
    Q_PROPERTY(bool isNew READ isNew NOTIFY changed)
    Q_PROPERTY(QString status READ status NOTIFY changed)
    Q_PROPERTY(QString problem READ problem NOTIFY changed)
    /// Addresses, in the order in which they were found.
    Q_PROPERTY(QStringList sources READ sources NOTIFY sourcesChanged)
    Q_PROPERTY(QString selectedSource READ selectedSource NOTIFY changed)
    Q_PROPERTY(QStringList log READ log NOTIFY logChanged)

public:
    bool canStart() const { return !pageAddress_.trimmed().isEmpty(); }
    bool isSniffing() const { return isSniffing_; }
    bool isNew() const { return isNew_; }
    QString status() const;
    const QString& problem() const { return problem_; }
    const QStringList& sources() const { return sources_; }
    const QString& selectedSource() const { return selectedSource_; }
    const QStringList& log() const { return log_; }

    Q_INVOKABLE void startSniffing() { sniff(); }
    /// What the browser still finds is listed all the same.
    Q_INVOKABLE void stopSniffing() { setSniffing(false); }
    Q_INVOKABLE void dismissProblem() { setProblem({}); }
    Q_INVOKABLE void select(const QString& source);
    Q_INVOKABLE void copySource(const QString& source);
    Q_INVOKABLE void copyLog();
    /// "M3U8", "MP4", "FLV", "TS" or "视频".
    Q_INVOKABLE static QString kindOf(const QString& source);
    /// Asks what to do with one of them, and does it.
    Q_INVOKABLE void openSourceActions(const QString& source) { askWhatToDo(source); }

    Task<> playSource(QString source);
    Task<> createRoomFromSource(QString source);
    Task<> importSourceToRoom(QString source);

signals:
    void changed();
    void sourcesChanged();
    void logChanged();

private:
    void opened() override;
    Task<> prepare();
    Task<> sniff();
    Task<> askWhatToDo(QString source);
    void onBusy(bool isBusy);
    void addSource(const QString& source);
    void addMessage(const QString& message);
    void setSniffing(bool isSniffing);
    void setProblem(const QString& problem);

    std::unique_ptr<VideoSniffer> sniffer_;
    QString pageAddress_;
    QString problem_;
    QString selectedSource_;
    QStringList sources_;
    QStringList log_;
    bool isSniffing_ = false;
    bool isNew_ = true;
};
