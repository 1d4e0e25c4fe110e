/*
 * Edits the name and the address of one sticker and sends them to the store. urlProblem() is the
 * single rule for addresses: the field uses it to show what is wrong, and preview() to decide
 * whether there is something to show. save() checks both fields, then creates or replaces the
 * entry and emits saved() on success.
 */
#include "app/admin/stickers/gif_sticker_edit_dialog.h"

#include "app/core/notices.h"
#include "platform/text/url_text.h"

namespace {

TextPair urlProblem(const QString& url) {
    const QString address = url.trimmed();
    // Emptiness is tested first to give it its own message; "cat.gif" is not empty but has no
    // origin, and gets the second one.
    const QString problem = address.isEmpty()              ? QStringLiteral("请输入 GIF 图片 URL")
                            : urlOrigin(address).isEmpty() ? QStringLiteral("请输入有效的 URL")
                                                           : QString();
    return {problem, problem};
}

} // namespace

GifStickerEditDialog::GifStickerEditDialog()
    : name_(FormField::needs(QStringLiteral("请输入表情名称")))
    , url_(urlProblem) {
    // The preview is derived from the address field, so its change signal has to follow that
    // field's text.
    connect(&url_, &FormField::textChanged, this, &GifStickerEditDialog::previewChanged);
}

void GifStickerEditDialog::opened() {
    // Not possible in the constructor, which runs before the sticker property is set.
    name_.setText(sticker_.name);
    url_.setText(sticker_.url);
}

QString GifStickerEditDialog::preview() const {
    return urlProblem(url_.text()).isEmpty() ? url_.text().trimmed() : QString();
}

Task<> GifStickerEditDialog::save() {
    // While a request is under way the fields are not even checked, so a second tap changes
    // nothing.
    if (isSending() || !FormField::checkAll({&name_, &url_}))
        co_return;
    const bool isNew = sticker_.id.isEmpty();
    const Json entry{{"name", name_.text().trimmed()}, {"url", url_.text().trimmed()}};
    const AdminRequest request{.path = isNew ? gifStorePath : gifStorePath + '/' + pathSegment(sticker_.id),
                               .method = isNew ? "POST" : "PUT",
                               .body = entry,
                               .makesAnother = isNew};
    auto& notices = app<Notices>();
    try {
        co_await send(request);
        notices.showSuccessToast(isNew ? QStringLiteral("添加成功") : QStringLiteral("更新成功"));
        emit saved();
    } catch (const Failure& failure) {
        notices.showErrorToast((isNew ? QStringLiteral("添加失败: ") : QStringLiteral("更新失败: ")) +
                               failure.message());
    }
}
