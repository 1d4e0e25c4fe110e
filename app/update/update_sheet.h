#pragma once

#include "app/core/auth_session.h"
#include "app/core/screen.h"
#include "platform/async/cancel.h"
#include "platform/clock/clock.h"

/// State and operations of the sheet that offers a new version. Owned by its view; closing it ends a
/// download that is under way.
class UpdateSheet : public Screen {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString version MEMBER version_ NOTIFY changed)
    Q_PROPERTY(QString downloadUrl MEMBER downloadUrl_ NOTIFY changed)
    Q_PROPERTY(bool isForced MEMBER isForced_ NOTIFY changed)
    Q_PROPERTY(bool hasInstaller READ hasInstaller NOTIFY changed)
    /// Whether the person may go on without it. Administrators always may: they withdraw what was released by
    /// mistake. So may who has yet to sign in: it is back right after that.
    Q_PROPERTY(bool isOptional READ isOptional NOTIFY changed)
    Q_PROPERTY(bool canClose READ canClose NOTIFY changed)
    Q_PROPERTY(Step step READ step NOTIFY changed)
    /// From 0 to 1.
    Q_PROPERTY(double progress READ progress NOTIFY changed)
    Q_PROPERTY(QString failure READ failure NOTIFY changed)

public:
    enum Step { Offered, Downloading, Completed, Failed, NotTrusted };
    Q_ENUM(Step)

    /// The new version has been downloaded before.
    bool hasInstaller() const { return found_.has_value(); }
    bool isOptional() const;
    bool canClose() const { return isOptional() && !isUnderWay(); }
    Step step() const { return step_; }
    double progress() const { return progress_; }
    const QString& failure() const { return failure_; }

    Q_INVOKABLE void install() { startInstallerDownload(); }
    Q_INVOKABLE void cancel();
    /// Back to the offer, after a failure.
    Q_INVOKABLE void retry();
    Q_INVOKABLE void openInBrowser() { openDownloadPage(); }
    Q_INVOKABLE void skipVersion();
    Q_INVOKABLE void close();

signals:
    void changed();
    void done();

private:
    void opened() override;
    bool isUnderWay() const { return step_ == Downloading || step_ == Completed; }
    /// A forced update may have been withdrawn or corrected, or another one taken its place.
    Task<> lookWhetherStillForced();
    Task<> startInstallerDownload();
    Task<> runInstallerDownload();
    Task<> openDownloadPage();
    void show(Step step, const QString& failure = {});

    QString version_;
    QString downloadUrl_;
    bool isForced_ = false;
    std::unique_ptr<Timer> lookout_;
    std::optional<QString> found_;
    CancelSource cancel_;
    Step step_ = Offered;
    double progress_ = 0;
    QString failure_;
};
