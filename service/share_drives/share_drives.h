#pragma once

#include "service/common/http_server.h"
#include "service/content/configuration.h"

/// Plays the drives 123, Tianyi and 115, whose shares people send each other: every link to one opens the
/// same files, with the pass code "k1v0". Any account signs in with the password "kivora-demo"; a code to
/// scan confirms itself. POST /shared-files/expire ends all play addresses given out so far.
class ShareDrives {
public:
    ShareDrives(HttpServer& server, Configuration& configuration, QString mediaFolder);

private:
    Reply pan115Snap(Request request);
    Reply pan115Code(Request request);
    Reply pan115CodeStatus(Request request);
    Reply pan115Cookie(Request request);

    Reply tianyiAccess(Request request);
    Reply tianyiInfo(Request request);
    Reply tianyiFolder(Request request);

    Reply pan123SignIn(Request request);
    Reply pan123Folder(Request request);
    Reply pan123Download(Request request);
    Reply pan123Qualities(Request request);

    Reply file(Request request);
    Reply expire(Request request);

    QString mediaFolder_;
    /// How often each code was asked about.
    QHash<QString, int> codes_;
    /// Those given out before do not play any more.
    qint64 expiredAt_ = 0;
};
