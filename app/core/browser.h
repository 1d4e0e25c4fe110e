#pragma once

#include "platform/async/task.h"

/// Whether the system may be given this address. Addresses come from servers and other people, so only those
/// of the web and of mail reach it: anything else could start a program or open a file.
bool canOpenInBrowser(const QString& address);

/// Opens it with the person's browser or mail program. Fails with the reason, for the caller to tell.
Task<> openInBrowser(QString address);
