/*
 * Cleans the file name, then finds a free path and writes the picture in the background.
 */
#include "app/core/picture_gallery.h"

#include "platform/files/files.h"
#include "platform/saved_file/saved_file.h"

#include <QDir>
#include <QFileInfo>
#include <QRegularExpression>

Task<QString> saveToGallery(QByteArray picture, QString name, QString type) {
    // A name from elsewhere leads into no other folder.
    static const QRegularExpression forbidden(QStringLiteral(R"([/\\:*?"<>|\x00-\x1f])"));
    // The type becomes part of the path as well, so it is cleaned like the name.
    for (QString* part : {&name, &type})
        part->replace(forbidden, QStringLiteral("_"));
    return inBackground([picture = std::move(picture), name = std::move(name), type = std::move(type)] {
        const QDir folder(QString::fromStdString(picturesFolder()) + QStringLiteral("/Kivora"));
        folder.mkpath(QStringLiteral("."));
        QString path = folder.filePath(name + '.' + type);
        // With "cat.png" taken it tries "cat (2).png", then "cat (3).png", until one is free.
        for (int number = 2; QFileInfo::exists(path); ++number)
            path = folder.filePath(QStringLiteral("%1 (%2).%3").arg(name).arg(number).arg(type));
        saveFile(path, picture);
        return path;
    });
}
