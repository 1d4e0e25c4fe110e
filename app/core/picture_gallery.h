#pragma once

#include "platform/async/task.h"

/// Puts a picture into the person's own pictures folder, under a name that is free there. Gives its path;
/// fails with the system's reason.
Task<QString> saveToGallery(QByteArray picture, QString name, QString type = QStringLiteral("png"));
