/*
 * Gets direct addresses for the picture in view and its two neighbours, and saves the one in view
 * to the gallery. While its address is being fetched, a file's id is in fetching_, and afterwards
 * in urls_ or failed_. fetchAround skips an id found in any of these, so moving back and forth
 * asks for nothing twice, and a failed one waits for retry.
 */
#include "app/sources/quark_browser/image_viewer.h"

#include "app/core/notices.h"
#include "app/core/picture_gallery.h"
#include "app/sources/quark/quark_drive_client.h"
#include "app/ui/media/picture_store.h"
#include "platform/async/cancel.h"
#include "platform/text/log.h"

void QuarkImageViewer::setIndex(int index) {
    if (index == index_ || index < 0)
        return;
    index_ = index;
    emit changed();
    fetchAround();
}

QString QuarkImageViewer::title() const {
    const QString name = image().name();
    return name.isEmpty() ? QStringLiteral("图片") : name;
}

int QuarkImageViewer::mostBytes() const {
    // The file's size is the limit, kept between 20 and 200 MiB: a 5 MiB file gets 20, one of 50
    // gets 50, one of 300 gets 200. That also fits an int.
    constexpr qint64 usual = 20 << 20;
    constexpr qint64 largest = 200 << 20;
    return int(std::clamp(intAt(image().record(), "size"), usual, largest));
}

void QuarkImageViewer::fetchAround() {
    // At either end of the list a neighbour is missing, and its empty id is skipped.
    for (int index = index_ - 1; index <= index_ + 1; ++index)
        if (const QString fid = idAt(index);
            !fid.isEmpty() && !urls_.contains(fid) && !fetching_.contains(fid) && !failed_.contains(fid))
            fetch(fid);
}

Task<> QuarkImageViewer::fetch(QString fid) {
    // Noted before the first wait, so that a fetchAround in the meantime does not start the same
    // fetch again. The id is taken by value because it must outlive the caller's loop.
    fetching_.insert(fid);
    try {
        const QString url = co_await app<QuarkDriveClient>().directDownloadUrl(fid);
        urls_.insert(fid, url);
    } catch (const Failure& failure) {
        logLine(QStringLiteral("获取图片直链失败 (%1): %2").arg(fid, failure.message()));
        failed_.insert(fid);
    }
    fetching_.remove(fid);
    emit changed();
}

void QuarkImageViewer::retry() {
    // Both have to go, or fetchAround would skip the picture: an address that was fetched may
    // still fail to load.
    failed_.remove(fid());
    urls_.remove(fid());
    emit changed();
    fetchAround();
}

Task<> QuarkImageViewer::saveCurrent() {
    auto& notices = app<Notices>();
    if (url().isEmpty())
        co_return notices.showSnackBar(QStringLiteral("图片尚未加载完成"), 2000);
    if (isSaving_)
        co_return;
    // Set before the wait, so a second call returns above while the first is still saving.
    isSaving_ = true;
    emit changed();
    try {
        // Copied before the wait, as the person may move on to another picture while this one
        // loads.
        const QString name = image().name();
        PictureRequest request{.source = url(),
                               .headers = app<QuarkDriveClient>().mediaHeaders(url()),
                               .cacheKey = QStringLiteral("quark-image-") + fid(),
                               .maxBytes = mostBytes()};
        const CancelSource source;
        const QByteArray picture = co_await app<PictureStore>().bytes(std::move(request), source.token());
        const qsizetype dot = name.lastIndexOf('.');
        const QString unnamed = QStringLiteral("quark_image_%1").arg(app<Clock>().now().toMSecsSinceEpoch());
        // "a.b.png" becomes "a.b" and "png". A name without a dot, or with its only dot in front,
        // gets a name made from the time and the ending "jpg".
        const QString title = dot > 0 ? name.left(dot) : unnamed;
        const QString ending = dot > 0 ? name.mid(dot + 1) : QStringLiteral("jpg");
        co_await saveToGallery(picture, title, ending);
        notices.showSnackBar(QStringLiteral("图片已保存到相册"), 2000);
    } catch (const Failure& failure) {
        notices.showSnackBar(QStringLiteral("保存出错: ") + failure.message(), 2000);
    }
    // Stands after the catch, so that a failed save also allows another try.
    isSaving_ = false;
    emit changed();
}
