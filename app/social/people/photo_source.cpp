/*
 * Asks where a picture should come from and gives the path of the chosen or taken file. Without a
 * camera the file picker opens directly; otherwise one dialog asks for the source and, for the
 * camera, a second takes the photo. Closing either without a result gives none.
 */
#include "app/social/people/photo_source.h"

#include "app/core/navigator.h"
#include "app/social/people/photo_camera.h"
#include "app/ui/media/picture_upload.h"

Task<std::optional<QString>> PhotoSource::choose(QString title) {
    auto& navigator = page_.context().get<Navigator>();
    if (!PhotoCamera::isThereOne())
        co_return co_await pickPicture(navigator, title);
    const QVariant source = co_await navigator.open(QStringLiteral("PhotoSourceDialog"));
    if (!source.isValid())
        co_return std::nullopt;
    if (source.toString() != QLatin1String("camera"))
        co_return co_await pickPicture(navigator, title);
    // The folder is made for the first photo and kept for later ones, and the count names them
    // 1.jpg, 2.jpg and so on, so a second photo does not overwrite one still in use.
    if (!taken_)
        taken_.emplace();
    const QVariantMap arguments{{"file", taken_->filePath(QStringLiteral("%1.jpg").arg(++count_))}};
    const QVariant photo = co_await navigator.open(QStringLiteral("TakePhotoDialog"), arguments);
    co_return photo.isValid() ? std::optional(photo.toString()) : std::nullopt;
}
