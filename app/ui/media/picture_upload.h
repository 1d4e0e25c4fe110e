#pragma once

#include "app/core/api_client.h"
#include "app/core/navigator.h"

#include <QSize>

/// Lets the person choose a picture; its file, or none.
Task<std::optional<QString>> pickPicture(Navigator& navigator, QString title);

/// What the service gets of a picture file, as the part "file" of a form: a JPEG that fits into that size,
/// upright and white where it was transparent. Nothing else goes along, such as where it was taken. Made on a
/// worker; fails with a text for the person.
Task<MultipartField> pictureToSend(QString file, QSize most);

/// Sends a form and gives the service's answer. A refusal fails with its "detail", else with that text or a
/// usual one:
///
///     const MultipartField picture = co_await pictureToSend(file, {1600, 1600});
///     const Task<Json> sending = sendPicture(app<ApiClient>(), "/api/reviews/images", {picture});
///     const QString url = textAt(co_await sending, "url");
///
/// One that replaces a picture under its old address also goes to PictureStore::replace.
Task<Json> sendPicture(ApiClient& api, QString address, Multipart form, QString problem = {});
