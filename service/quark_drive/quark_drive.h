#pragma once

#include "service/common/http_server.h"
#include "service/content/configuration.h"
#include "service/quark_drive/drive_files.h"

/// Plays somebody's cloud drive under /quark, for demos and tests: all the hosts of the real one at a single
/// address. A code to sign in with confirms itself when it is asked about for the second time. What people
/// save there lasts as long as the service runs.
///
/// Every link "/quark/s/NAME" is a share; its pass code is "k1v0". POST /quark/expire ends all sign-ins, or
/// with ?what=addresses all play addresses, as the real one does after some hours; ?what=shares ends the
/// tokens of opened shares.
class QuarkDrive {
public:
    QuarkDrive(HttpServer& server, Configuration& configuration, QString mediaFolder);

    /// The id in "quark://personal/ID?resolution=…"; empty for a file that is not there.
    QString fileOf(const QString& source) const;
    bool has(const QString& fid) const { return files_.find(fid); }
    /// What it can be played in, best first.
    QStringList qualities(const QString& fid) const { return qualitiesOf(*files_.find(fid)); }
    /// Plays for whoever brings the cookie of the drive.
    QString playAddress(const QString& origin, const QString& fid, const QString& quality) const;
    bool hasRunOut(const QString& playAddress) const;

private:
    using Answer = Reply (QuarkDrive::*)(const Request&);
    /// For those who are signed in; the others are told to.
    void route(HttpServer& server, const char* method, const char* path, Answer answer);

    Reply askForCode(Request request);
    Reply codeState(Request request);
    Reply account(Request request);
    Reply webPage(Request request);
    Reply webSignIn(Request request);
    Reply expire(Request request);

    Reply member(const Request& request);
    Reply list(const Request& request);
    Reply info(const Request& request);
    Reply search(const Request& request);
    Reply library(const Request& request);
    Reply recent(const Request& request);
    Reply download(const Request& request);
    Reply play(const Request& request);
    Reply createFolder(const Request& request);
    Reply shareToken(const Request& request);
    Reply shareList(const Request& request);
    Reply save(const Request& request);
    Reply task(const Request& request);
    Reply file(const Request& request);

    bool isSignedIn(const Request& request) const;
    QJsonObject page(const QList<DriveFiles::File>& all, const Request& request) const;

    DriveFiles files_;
    QString mediaFolder_;
    /// Each counts up when what it stands for has run out.
    int signIns_ = 1;
    int addresses_ = 1;
    int shares_ = 1;
    /// How often each code was asked about.
    QHash<QString, int> codes_;
    struct SaveTask {
        QString saved;
        int polls = 0;
    };
    QHash<QString, SaveTask> tasks_;
};
