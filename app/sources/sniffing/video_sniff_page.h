#pragma once

#include "app/core/screen.h"
#include "app/ui/lists/steady_rows.h"
#include "app/web_pages/search_log.h"
#include "app/web_pages/video_sniffer.h"

/// One video that a page plays.
struct FoundSource {
    Q_GADGET
    Q_PROPERTY(QString address MEMBER address)
    /// "M3U8", "MP4", "FLV", "TS" or "视频".
    Q_PROPERTY(QString kind READ kind)
    Q_PROPERTY(bool isSelected MEMBER isSelected)

public:
    QString address;
    bool isSelected = false;

    QString kind() const;
    bool operator==(const FoundSource&) const = default;
};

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
    /// FoundSources, in the order in which they were found.
    Q_PROPERTY(QAbstractItemModel* sources READ sources CONSTANT)
    Q_PROPERTY(SearchLog* log READ log CONSTANT)

public:
    bool canStart() const { return !pageAddress_.trimmed().isEmpty(); }
    bool isSniffing() const { return isSniffing_; }
    bool isNew() const { return isNew_; }
    QString status() const;
    const QString& problem() const { return problem_; }
    SteadyRows<FoundSource>* sources() { return &rows_; }
    SearchLog* log() { return &log_; }

    Q_INVOKABLE void startSniffing() { sniff(); }
    /// What the browser still finds is listed all the same.
    Q_INVOKABLE void stopSniffing() { setSniffing(false); }
    Q_INVOKABLE void dismissProblem() { setProblem({}); }
    Q_INVOKABLE void select(const QString& source);
    Q_INVOKABLE void copySource(const QString& source);
    Q_INVOKABLE void copyLog();
    /// Asks what to do with one of them, and does it.
    Q_INVOKABLE void openSourceActions(const QString& source) { askWhatToDo(source); }

    Task<> playSource(QString source);
    Task<> createRoomFromSource(QString source);
    Task<> importSourceToRoom(QString source);

signals:
    void changed();

private:
    void opened() override;
    Task<> prepare();
    Task<> sniff();
    Task<> askWhatToDo(QString source);
    void onBusy(bool isBusy);
    void addSource(const QString& source);
    void addMessage(const QString& message);
    void showSources();
    void setSniffing(bool isSniffing);
    void setProblem(const QString& problem);

    std::unique_ptr<VideoSniffer> sniffer_;
    QString pageAddress_;
    QString problem_;
    QString selectedSource_;
    std::vector<FoundSource> sources_;
    SteadyRows<FoundSource> rows_;
    SearchLog log_;
    bool isSniffing_ = false;
    bool isNew_ = true;
};
