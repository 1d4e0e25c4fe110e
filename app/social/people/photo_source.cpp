#include "app/social/people/photo_source.h"

#include "app/core/navigator.h"
#include "app/ui/media/picture_upload.h"

#include <QQmlComponent>

namespace {

/// The library for it is loaded only now: it would cost every start more than all else.
bool hasCamera(QQmlEngine& engine) {
    QQmlComponent devices(&engine);
    devices.setData("import QtMultimedia\nMediaDevices { readonly property int cameras: videoInputs.length }",
                    {});
    const std::unique_ptr<QObject> found(devices.isReady() ? devices.create() : nullptr);
    return found && found->property("cameras").toInt() > 0;
}

} // namespace

Task<std::optional<QString>> PhotoSource::choose(QString title) {
    auto& navigator = page_.context().get<Navigator>();
    if (!hasCamera(*qmlEngine(&page_)))
        co_return co_await pickPicture(navigator, title);
    const QVariant source = co_await navigator.open(QStringLiteral("PhotoSourceDialog"));
    if (!source.isValid())
        co_return std::nullopt;
    if (source.toString() != QLatin1String("camera"))
        co_return co_await pickPicture(navigator, title);
    if (!taken_)
        taken_.emplace();
    const QVariantMap arguments{{"file", taken_->filePath(QStringLiteral("%1.jpg").arg(++count_))}};
    const QVariant photo = co_await navigator.open(QStringLiteral("TakePhotoDialog"), arguments);
    co_return photo.isValid() ? std::optional(photo.toString()) : std::nullopt;
}
