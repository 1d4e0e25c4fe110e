#include "app/room/panels/room_background.h"

#include "app/core/notices.h"
#include "app/core/process_settings.h"
#include "app/ui/media/picture_decoder.h"
#include "app/ui/media/picture_upload.h"
#include "platform/saved_file/saved_file.h"

#include <QBuffer>
#include <QDateTime>
#include <QDir>
#include <QFile>

namespace {

constexpr QSize most{1920, 16'000};

/// The picture in a size that fits behind a window. The room's code comes from outside and names no folder.
QString storePicture(const QString& file, const QString& folder, const QString& roomCode) {
    const QImage picture = decodePicture(readPictureFile(file), {most, false}, true);
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    const char* format = picture.hasAlphaChannel() ? "png" : "jpg";
    picture.save(&buffer, format, 92);
    QDir().mkpath(folder);
    const QString path = QStringLiteral("%1/%2_bg_%3.%4")
                             .arg(folder, QString::fromLatin1(roomCode.toUtf8().toPercentEncoding()))
                             .arg(QDateTime::currentSecsSinceEpoch())
                             .arg(QLatin1String(format));
    saveFile(path, bytes);
    return path;
}

} // namespace

RoomBackground::RoomBackground(AppContext& context, const QString& roomCode)
    : context_(context)
    , preferences_(context.get<Preferences>())
    , code_(roomCode)
    , key_(QStringLiteral("room_bg_") + roomCode)
    , path_(preferences_.text(key_).value_or(QString()))
    , level_(std::clamp(preferences_.number(key_ + QStringLiteral("_opacity")).value_or(0), 0.0, 1.0)) {
    if (!QFile::exists(path_))
        path_.clear();
}

Task<> RoomBackground::pickRoomBackground() {
    const Task<std::optional<QString>> picking =
        pickPicture(context_.get<Navigator>(), QStringLiteral("选择房间背景"));
    const std::optional<QString> file = co_await picking;
    if (!file)
        co_return;
    try {
        co_await use(*file);
    } catch (const Failure& failure) {
        context_.get<Notices>().showErrorToast(failure.message());
    }
}

Task<> RoomBackground::use(QString file) {
    const QString folder = context_.get<ProcessSettings>().dataFolder + QStringLiteral("/room_backgrounds");
    const Task<QString> storing =
        inBackground([file, folder, code = code_] { return storePicture(file, folder, code); });
    const QString stored = co_await storing;
    const QString old = std::exchange(path_, stored);
    preferences_.set(key_, path_);
    emit changed();
    // Only now: until the new one was stored, the old one was the room's.
    co_await preferences_.saved();
    if (!old.isEmpty() && old != stored)
        QFile::remove(old);
}

Task<> RoomBackground::removeRoomBackground() {
    const QString old = std::exchange(path_, {});
    preferences_.remove(key_);
    emit changed();
    co_await preferences_.saved();
    if (!old.isEmpty())
        QFile::remove(old);
}

void RoomBackground::setRoomBackgroundLevel(double level) {
    level_ = std::clamp(level, 0.0, 1.0);
    preferences_.set(key_ + QStringLiteral("_opacity"), level_);
    emit changed();
}
