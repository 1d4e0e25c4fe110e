#pragma once

#include "app/core/api_client.h"
#include "app/core/auth_session.h"
#include "app/core/quiet_moments.h"
#include "app/update/update_installer.h"
#include "platform/async/latest_run.h"

/// What the service says about the latest version.
struct UpdateManifest {
    QString version;
    QString downloadUrl;
    QString description;
    QString minimumVersion;
    bool isForced = false;

    /// Fails when it is none.
    static UpdateManifest fromJson(const Json& json);
};

/// Whether the sheet opens by itself.
bool isUpdateOffered(const UpdateManifest& manifest, const QString& installedVersion,
                     const QString& skippedVersion);
/// Whether nobody may go on with the installed version.
bool isUpdateForced(const UpdateManifest& manifest, const QString& installedVersion);

/// The search for a newer version of the client, once a run, and the sheet that offers it. App-wide.
class AppUpdate : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    APP_WIDE(AppUpdate)
    /// "v4.3.2 → v4.4.0", or empty while nobody knows of anything newer than what runs.
    Q_PROPERTY(QString newerText READ newerText NOTIFY newerChanged)

public:
    AppUpdate(ApiClient& api, AuthSession& session, Preferences& preferences, Navigator& navigator,
              QuietMoments& moments, UpdateInstaller& installer);

    /// Runs once; later calls do nothing. Its failures are only logged.
    Task<> checkForAppUpdate();
    /// For pages that show the latest version themselves; forced when the running one is too old.
    Task<UpdateManifest> fetchManifest();
    void showUpdateDialog(const UpdateManifest& manifest);

    /// Never fails: without an answer the last one stands.
    Task<> lookForNewer();
    QString newerText() const;
    Q_INVOKABLE void showNewer();

signals:
    void newerChanged();

private:
    Task<> check();
    /// A forced update stays until its sheet says that the person may go on, and is back when the next one
    /// signs in: somebody has to be let in to withdraw it.
    Task<> insistOn(UpdateManifest manifest);
    Task<QVariant> openSheet(const UpdateManifest& manifest);
    Task<> nextSignIn();
    /// What the service says by now, or the same when it says nothing.
    Task<UpdateManifest> newestOf(UpdateManifest manifest);

    ApiClient& api_;
    AuthSession& session_;
    Preferences& preferences_;
    Navigator& navigator_;
    QuietMoments& moments_;
    UpdateInstaller& installer_;
    bool hasChecked_ = false;
    bool wasShown_ = false;
    std::optional<UpdateManifest> newer_;
    LatestRun insisting_;
};
