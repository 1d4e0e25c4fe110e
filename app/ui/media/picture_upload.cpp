#include "app/ui/media/picture_upload.h"

#include "app/core/auth_session.h"
#include "app/ui/media/picture_cost.h"
#include "app/ui/media/picture_decoder.h"
#include "app/ui/pickers/pickers.h"
#include "platform/files/files.h"

#include <QBuffer>
#include <QFileInfo>
#include <QPainter>

namespace {

constexpr int quality = 88;

QByteArray jpegOf(const QString& path, QSize most) {
    const QByteArray bytes = readPictureFile(path);
    if (isCutShort(bytes))
        throw Failure(QStringLiteral("图片不完整，请换一张"));
    const QImage picture = decodePicture(bytes, {most, false, 0}, true);
    QImage flat(picture.size(), QImage::Format_RGB32);
    flat.fill(Qt::white);
    QPainter(&flat).drawImage(0, 0, picture);
    QBuffer jpeg;
    if (!flat.save(&jpeg, "JPEG", quality))
        throw Failure(QStringLiteral("无法处理图片"));
    return jpeg.data();
}

} // namespace

Task<std::optional<QString>> pickPicture(Navigator& navigator, QString title) {
    return pickFile(navigator, title,
                    {QStringLiteral("图片 (*.png *.jpg *.jpeg *.heic *.heif *.webp *.bmp *.gif)")},
                    QString::fromStdString(picturesFolder()));
}

Task<MultipartField> pictureToSend(QString file, QSize most) {
    const Task<QByteArray> making = inBackground([file, most] { return jpegOf(file, most); });
    MultipartField field{.name = "file", .contentType = "application/octet-stream"};
    field.data = co_await making;
    field.fileName = QFileInfo(file).completeBaseName() + QStringLiteral(".jpg");
    co_return field;
}

Task<Json> sendPicture(ApiClient& api, QString address, Multipart form, QString problem) {
    HttpRequest request{.method = "POST", .url = api.absoluteUrl(address), .body = std::move(form)};
    const HttpReply reply = co_await api.sendPrepared(std::move(request));
    if (reply.status != 200) {
        if (problem.isEmpty())
            problem = reply.status == 413 ? pictureTooLargeText()
                                          : QStringLiteral("服务异常，请稍后重试（%1）").arg(reply.status);
        throw Failure(extractErrorDetail(reply, problem));
    }
    co_return reply.json().value_or(Json());
}
