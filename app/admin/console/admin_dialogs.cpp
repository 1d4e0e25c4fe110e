/*
 * Opens editors for the administration's pages and shows the short messages that go with them.
 */
#include "app/admin/console/admin_dialogs.h"

#include "app/core/notices.h"

Task<bool> openAdminEditor(AppContext& context, QString editor, QVariantMap arguments, QString news) {
    const QVariant outcome = co_await context.get<Navigator>().open(editor, arguments);
    // The text "perhaps" does not equal true and so brings no news, yet toBool() below turns it
    // into true.
    if (outcome == true && !news.isEmpty())
        context.get<Notices>().showSnackBar(news);
    co_return outcome.toBool();
}

void sayChangesAreBack(AppContext& context) {
    context.get<Notices>().showSnackBar(QStringLiteral("上次没有保存的修改已恢复"));
}
