#include "app/core/picture_gallery.h"

#include "platform/files/files.h"
#include "platform/saved_file/saved_file.h"

#include <QDir>
#include <QFileInfo>

Task<QString> saveToGallery(QByteArray png, QString name) {
    return inBackground([png = std::move(png), name = std::move(name)] {
        const QDir folder(QString::fromStdString(picturesFolder()) + QStringLiteral("/Kivora"));
        folder.mkpath(QStringLiteral("."));
        QString path = folder.filePath(name + QStringLiteral(".png"));
        for (int number = 2; QFileInfo::exists(path); ++number)
            path = folder.filePath(QStringLiteral("%1 (%2).png").arg(name).arg(number));
        saveFile(path, png);
        return path;
    });
}
