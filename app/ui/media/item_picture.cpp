#include "app/ui/media/item_picture.h"

#include <QBuffer>
#include <QQuickItemGrabResult>

namespace {

/// Letters made for the pixels of the screen are blurred when they grow.
void drawLettersAsShapes(QQuickItem* item) {
    constexpr int qtRendering = 0;
    if (item->metaObject()->indexOfProperty("renderType") >= 0)
        item->setProperty("renderType", qtRendering);
    for (QQuickItem* child : item->childItems())
        drawLettersAsShapes(child);
}

} // namespace

Task<QByteArray> pictureOf(QPointer<QQuickItem> item, double scale) {
    if (item)
        drawLettersAsShapes(item);
    const auto grab = item ? item->grabToImage((item->size() * scale).toSize()) : nullptr;
    if (!grab)
        throw Failure(QStringLiteral("卡片不在屏幕上"));
    Completer<> ready;
    QObject::connect(grab.get(), &QQuickItemGrabResult::ready, item, [ready] { ready.complete(); });
    co_await ready.task();
    const Task<QByteArray> encoding = inBackground([image = grab->image()] {
        QByteArray png;
        QBuffer buffer(&png);
        buffer.open(QIODevice::WriteOnly);
        image.save(&buffer, "PNG");
        return png;
    });
    QByteArray png = co_await encoding;
    if (png.isEmpty())
        throw Failure(QStringLiteral("图片没有画出来"));
    co_return png;
}
