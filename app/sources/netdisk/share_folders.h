#pragma once

#include "platform/async/task.h"

#include <QStringList>

/// Reads one folder of a share, and gives the folders that lie in it.
using ReadShareFolder = std::function<Task<QStringList>(QString folder)>;

/// Has every folder of a share read once, from the outermost on. Fails with `tooLarge` for a share without
/// end.
Task<> walkShareFolders(QObject& asker, QString outermost, QString tooLarge, ReadShareFolder read);
