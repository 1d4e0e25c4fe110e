#include "app/player/upscaling/shaders_controller.h"

#include "platform/saved_file/saved_file.h"

#include <QDir>

namespace {

QByteArray contentOf(const QString& path) {
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

void copyTo(const QString& folder) {
    if (!QDir().mkpath(folder))
        throw Failure(QStringLiteral("无法创建文件夹: ") + folder);
    const QDir shipped(QStringLiteral(":/assets/shaders"));
    for (const QString& name : shipped.entryList({QStringLiteral("*.glsl")}, QDir::Files)) {
        const QByteArray content = contentOf(shipped.filePath(name));
        const QString copy = folder + '/' + name;
        if (contentOf(copy) != content)
            saveFile(copy, content);
    }
}

} // namespace

Task<> ShadersController::copyShaders() const {
    return inBackground([folder = folder_] { copyTo(folder); });
}

QStringList ShadersController::shadersFor(int anime4kType) const {
    // Highlights are clamped to the film as it was, so that comes first. The last one doubles a second time
    // for screens far larger than the film.
    QStringList names;
    if (anime4kType == 2)
        names = {"Clamp_Highlights",    "Restore_CNN_M",       "Upscale_CNN_x2_M",
                 "AutoDownscalePre_x2", "AutoDownscalePre_x4", "Upscale_CNN_x2_M"};
    else if (anime4kType == 3)
        names = {"Clamp_Highlights",    "Restore_CNN_VL",      "Upscale_CNN_x2_VL",
                 "AutoDownscalePre_x2", "AutoDownscalePre_x4", "Upscale_CNN_x2_M"};
    for (QString& name : names)
        name = QStringLiteral("%1/Anime4K_%2.glsl").arg(folder_, name);
    return names;
}
