/*
 * Shares a room by the clipboard in three forms: picture, link and invitation. For the picture,
 * shareCard() renders the card, writes the file in the background and only then fills the
 * clipboard, because the clipboard also names that file. The texts shown come from the room map
 * that the view sets.
 */
#include "app/room/lobby/sharing/room_share_panel.h"

#include "app/core/api_client.h"
#include "app/core/notices.h"
#include "app/core/process_settings.h"
#include "app/room/making/invitation.h"
#include "app/ui/media/item_picture.h"
#include "platform/saved_file/saved_file.h"
#include "platform/text/log.h"
#include "platform/text/url_text.h"

#include <QClipboard>
#include <QDir>
#include <QGuiApplication>
#include <QImage>
#include <QMimeData>
#include <QQuickItem>

namespace {

// 20 << 20 is 20 × 1,048,576, so 20,971,520 bytes for the whole folder.
constexpr qint64 mostKeptBytes = 20 << 20;

/// A code comes from the service, so only its letters and digits become part of a file's name.
QString cardName(const QString& roomCode) {
    // "AB-12/x" becomes "/kivora_room_AB12x.png"; no separator can get into the path. The leading
    // slash joins it to the folder.
    QString name;
    for (const QChar letter : roomCode)
        if (letter.isLetterOrNumber())
            name.append(letter);
    return QStringLiteral("/kivora_room_%1.png").arg(name);
}

/// Somebody may paste it much later.
void keepCard(const QString& file, const QByteArray& png) {
    const QString folder = QFileInfo(file).path();
    QDir().mkpath(folder);
    saveFile(file, png);
    // After saving, so that the new card counts towards the limit as well.
    keepNewestFiles(folder, mostKeptBytes);
}

/// As the picture itself and as a file: chats take one or the other.
void copyPicture(const QByteArray& png, const QString& file) {
    // The clipboard takes ownership of this object, so it is not deleted here.
    auto* data = new QMimeData;
    data->setImageData(QImage::fromData(png));
    data->setUrls({QUrl::fromLocalFile(file)});
    QGuiApplication::clipboard()->setMimeData(data);
}

} // namespace

QString RoomSharePanel::roomCode() const { return room_["room_code"].toString(); }

QString RoomSharePanel::name() const {
    const QString name = room_["name"].toString();
    return name.isEmpty() ? QStringLiteral("未命名房间") : name;
}

QString RoomSharePanel::ownerName() const { return room_["owner_username"].toString(); }

QString RoomSharePanel::cover() const { return room_["video_avatar"].toString(); }

QString RoomSharePanel::link() const {
    return app<ApiClient>().baseUrl() + QStringLiteral("/r/") + queryComponent(roomCode());
}

Task<> RoomSharePanel::shareCard(QQuickItem* card) {
    // A second press while a card is in the making does nothing.
    if (isBusy_)
        co_return;
    setBusy(true);
    try {
        const QByteArray png = co_await pictureOf(card, 3);
        // The common temporary folder may hold the same room's card, of another account of the computer.
        const QString file =
            app<ProcessSettings>().dataFolder + QStringLiteral("/room_cards") + cardName(roomCode());
        // The job holds its own copies of both values, as it runs on another thread.
        const Task<> saving = inBackground([png, file] { keepCard(file, png); });
        co_await saving;
        copyPicture(png, file);
        app<Notices>().showSuccessToast(QStringLiteral("卡片图片已复制，粘贴给朋友就好"));
        emit closeRequested();
    } catch (const Failure& failure) {
        logLine(QStringLiteral("生成分享卡片失败: ") + failure.message());
        app<Notices>().showSnackBar(QStringLiteral("生成卡片失败，请重试"));
    }
    // Reached after a Failure too, since it is handled above; otherwise the panel would stay busy.
    setBusy(false);
}

void RoomSharePanel::copyLink() {
    QGuiApplication::clipboard()->setText(link());
    app<Notices>().showSuccessToast(QStringLiteral("房间链接已复制"));
}

Task<> RoomSharePanel::copyInvitation() {
    co_await copyInviteMessage(context(), roomCode());
    // Told only once the copying has ended without an exception.
    app<Notices>().showSuccessToast(QStringLiteral("邀请消息已复制，发给 TA 吧"));
}

void RoomSharePanel::setBusy(bool isBusy) {
    isBusy_ = isBusy;
    emit changed();
}
