/*
 * Checks the two fields of a sticker entry, ignoring spaces around them, and answers with the text
 * to show.
 */
#include "app/chat/stickers/gif_sticker_edit_dialog.h"

#include "platform/text/url_text.h"

QString GifStickerEditDialog::nameProblem(const QString& name) {
    return name.trimmed().isEmpty() ? QStringLiteral("请输入表情名称") : QString();
}

QString GifStickerEditDialog::urlProblem(const QString& url) {
    const QString address = url.trimmed();
    if (address.isEmpty())
        return QStringLiteral("请输入 GIF 图片 URL");
    // An address counts as valid when an origin can be read from it.
    return urlOrigin(address).isEmpty() ? QStringLiteral("请输入有效的 URL") : QString();
}
