#pragma once

#include "app/core/quit_client.h"
#include "platform/files/files.h"
#include "platform/http/http_client.h"
#include "platform/preferences/preferences.h"

/// What the system does with an installer. Tests put functions of their own here.
struct InstallerSystem {
    std::function<std::string()> downloadsFolder = &::downloadsFolder;
    std::function<SignatureCheck(const std::string& path)> checkSignature = &checkPublisherSignature;
    std::function<void(const std::string& path)> open = &openWithSystem;
    std::function<void(const std::string& path)> showInFolder = &::showInFolder;
    std::function<void()> quit = &quitClient;
};

/// The installer was not started, because its publisher could not be made sure of.
class UntrustedInstaller : public Failure {
public:
    using Failure::Failure;
};

/// Fetches the installer of a new version, remembers it and starts it. Only a file that this class has
/// downloaded itself is ever replaced or deleted. App-wide.
class UpdateInstaller : public QObject {
    Q_OBJECT

public:
    /// From 0 to 1.
    using Progress = std::function<void(double)>;

    UpdateInstaller(HttpClient& http, Clock& clock, Preferences& preferences, QString dataFolder,
                    InstallerSystem system = {});

    /// The path of the installer that was downloaded for exactly this version and address.
    std::optional<QString> findDownloadedInstaller(const QString& version, const QString& url);
    /// Removes a downloaded installer that is installed, outdated or missing.
    void cleanupStaleInstaller(const QString& installedVersion, const QString& latestUrl,
                               const QString& latestVersion);
    void clearDownloadedInstallerRecord();

    /// Gives the installer's path. What is no complete installer leaves nothing behind.
    Task<QString> downloadInstaller(QString version, QString url, Progress progress, CancelToken cancel);
    /// Starts an installer whose publisher the system trusts, and ends the client to make room for it.
    /// Another one is shown in its folder and fails with UntrustedInstaller.
    Task<> launchInstallerAndExit(QString path);

private:
    QString resolveUpdateDirectory() const;
    QString targetFor(const QString& version, const QString& url) const;
    Task<> fetch(QString url, QString path, Progress progress, CancelToken cancel);
    Task<> checkPublisher(QString path);
    Task<> openInstaller(QString path);

    HttpClient& http_;
    Clock& clock_;
    Preferences& preferences_;
    QString dataFolder_;
    InstallerSystem system_;
};
