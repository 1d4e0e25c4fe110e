#pragma once

#include "platform/async/task.h"

class HttpClient;

/// Where a subtitle is to be had.
struct SubtitleAddress {
    QString url;
    /// For the person, and for the kind of file.
    QString title;
    /// A JSON object of request headers, or nothing.
    QString headers;
};

/// Fetches a subtitle, over http and https only, and writes it as UTF-8 beside `base`, whose ending it
/// chooses. Gives the file's path. What is no subtitle fails with its reason.
Task<QString> downloadSubtitle(HttpClient* http, SubtitleAddress address, QString base);
/// The same for a file that the person chose on this machine.
Task<QString> convertLocalSubtitle(QString path, QString base);
