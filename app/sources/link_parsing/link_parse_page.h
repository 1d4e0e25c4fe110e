#pragma once

#include "app/core/screen.h"
#include "app/library/share_text.h"
#include "app/sources/link_parsing/parsed_link.h"
#include "platform/async/latest_run.h"
#include "platform/clock/clock.h"

/// Finds the video behind a shared link, plays it and takes it into a room. Owned by its view.
class LinkParsePage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// A link in it is looked up as soon as it is there.
    Q_PROPERTY(QString input READ input WRITE edit NOTIFY changed)
    Q_PROPERTY(Body body READ body NOTIFY changed)
    /// Empty before anything was recognised.
    Q_PROPERTY(QString status READ status NOTIFY changed)

    Q_PROPERTY(QString platform READ platform NOTIFY changed)
    Q_PROPERTY(QString title READ title NOTIFY changed)
    Q_PROPERTY(QString coverUrl READ coverUrl NOTIFY changed)
    Q_PROPERTY(QString authorName READ authorName NOTIFY changed)
    Q_PROPERTY(QString authorAvatar READ authorAvatar NOTIFY changed)

    Q_PROPERTY(QString errorTitle READ errorTitle NOTIFY changed)
    Q_PROPERTY(QString errorMessage READ errorMessage NOTIFY changed)
    /// The page behind the link may still play a video.
    Q_PROPERTY(bool canSniff READ canSniff NOTIFY changed)

    /// What the link's drive is called.
    Q_PROPERTY(QString driveName READ driveName NOTIFY changed)

    Q_PROPERTY(QStringList platforms READ platforms NOTIFY changed)
    Q_PROPERTY(bool isExpanded MEMBER isExpanded_ NOTIFY changed)

public:
    /// What the page shows below the field.
    enum Body { Platforms, Parsing, Result, ShareLink, Problem };
    Q_ENUM(Body)

    const QString& input() const { return input_; }
    void edit(const QString& input);
    Body body() const;
    QString status() const;

    const QString& platform() const { return result_.platform; }
    const QString& title() const { return result_.title; }
    const QString& coverUrl() const { return result_.coverUrl; }
    const QString& authorName() const { return result_.authorName; }
    const QString& authorAvatar() const { return result_.authorAvatar; }
    QString errorTitle() const { return error_ ? error_->title : QString(); }
    QString errorMessage() const { return error_ ? error_->message : QString(); }
    bool canSniff() const;
    const QString& driveName() const { return driveName_; }
    QStringList platforms() const;

    Q_INVOKABLE void clear();
    Q_INVOKABLE void pasteFromClipboard();
    /// Shows again what is supported.
    Q_INVOKABLE void showPlatforms();
    Q_INVOKABLE void openDrive();
    Q_INVOKABLE void sniff();
    Q_INVOKABLE void openBilibili();

    Q_INVOKABLE void play();
    Q_INVOKABLE void copyAddress();
    Q_INVOKABLE void createRoom();
    Q_INVOKABLE void importToRoom();

signals:
    void changed();

private:
    /// Looks up the link in the input, unless that was done or another one is being looked up.
    void parseNewLink();
    Task<> parse();
    Task<> ask(QString link);
    /// Links that a page of their own takes; false for others.
    bool leaveToSource(const PastedLinkTarget& target);
    void resetParseState();
    void showError(LinkParseError error);
    Json entry() const;

    LatestRun latest_;
    std::optional<Timer> typing_;
    QString input_;
    PastedLinkTarget link_;
    QString lastAutoParsedLink_;
    QString platformLabel_;
    QString driveName_;
    LinkParseResult result_;
    std::optional<LinkParseError> error_;
    bool isParsing_ = false;
    bool isExpanded_ = false;
};
